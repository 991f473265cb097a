/*
 * Checks what the screens are told about the people of an account: who is signed in, what each may
 * do, and which children a dashboard shows. Most tests sign in, switch to a person and read the
 * model of a named query; others call the functions behind the queries directly. ChangeChild saves
 * an altered record of a child, and so needs a sign-in before it.
 */
#include "session/DashboardChild.h"
#include "session/DemoTest.h"
#include "session/Restrictions.h"
#include "session/UserModels.h"
#include "session/Users.h"

namespace {

using PeopleTest = DemoTest;
using ScreenModel::DashboardChildren;
using ScreenModel::Profile;
using ScreenModel::UserBase;

TEST_F(PeopleTest, AGuestHasANameAndIsNotRestricted) {
    const auto guest = Run<UserBase>("ActiveUser");
    EXPECT_EQ(guest.name + "/" + guest.monogram, "Guest/Me");
    EXPECT_FALSE(guest.loggedIn || guest.child || guest.adult || guest.canDeleteAccount ||
                 guest.isCloseButtonAvailable);
    EXPECT_TRUE(guest.isUserDataAvailable && guest.isUserDataModifiable && guest.isOfflineAvailable);
    EXPECT_FALSE(DashboardChild::GetTarget());
    // Without anyone signed in the query must still give a model, only with an empty name.
    EXPECT_EQ(Run<Profile>("DashboardStatAccount").name, "");
}

TEST_F(PeopleTest, AnAccountHoldsAtMostThreeChildren) {
    LogIn("sam@demo.example", "Just-arrived3");
    const auto sam = Run<UserBase>("ActiveUser");
    EXPECT_TRUE(sam.adult && sam.canAddChild && sam.canDeleteAccount && sam.hasEmailAdded);
    EXPECT_FALSE(sam.hasChildren || sam.hasMobileNumber);
    // Signing in again without logging out must replace Sam's account. The family already has
    // Mila, Theo and Ines, so there is no room for a fourth child.
    LogIn();
    const auto parent = Run<UserBase>("ActiveUser");
    EXPECT_TRUE(parent.hasChildren);
    EXPECT_FALSE(parent.canAddChild);
}

TEST_F(PeopleTest, AChildShowsItsStreakAndGoal) {
    LogIn();
    SwitchUser(theo);
    const auto child = Run<UserBase>("ActiveUser");
    EXPECT_TRUE(child.child && child.hasAvatar);
    EXPECT_FALSE(child.canDeleteAccount || child.dailyGoalMinCompleted);
    EXPECT_EQ(child.dayStreak, 6);
    // Despite the name this is a fraction: 0.5 is half of the goal. The wide tolerance leaves the
    // exact reading time open.
    EXPECT_NEAR(child.dailyGoalMinPercentage, 0.5, 0.1);
    EXPECT_FALSE(Run<Profile>("DashboardAccount").canEditPassword);
}

TEST_F(PeopleTest, ACardMakesDoWithWhatTheChildHas) {
    LogIn();
    // Without a level, a score or a birth year the card falls back to level 1, to the age, 2026 -
    // 7 = 2019, and to a text in place of the score.
    const auto card = Query::CreateProfileFromUser(ChangeChild(theo, [](Model::Child& child) {
        child.level = nullptr;
        child.ability = child.birthyear = std::nullopt;
        child.age = 7;
    }));
    EXPECT_EQ(card->level + " " + card->birthYear + " " + card->lexile, "1 2019 Not yet known");
    EXPECT_TRUE(card->canEditPassword);
    EXPECT_FALSE(card->lexileTestPassed);
    // The lowest int. Taking it from 2026 would overflow, so the card is to show the current year
    // instead.
    const auto unborn = ChangeChild(theo, [](Model::Child& child) { child.age = -2147483648; });
    EXPECT_EQ(Query::CreateProfileFromUser(unborn)->birthYear, "2026");
}

TEST_F(PeopleTest, TheLevelFollowsTheScoreUnlessItWasSet) {
    // The pairs 210 and 211, 850 and 851 are the two sides of a level's bound, the lower one still
    // belonging to the level below. Scores under zero stay at level 1.
    const std::pair<int, const char*> cases[]{{-50, "1"}, {0, "1"},   {210, "1"},
                                              {211, "2"}, {850, "5"}, {851, "6"}};
    for (const auto& [ability, level] : cases)
        EXPECT_EQ(Query::ConvertAbilityToLevel(ability, nullptr), level);
    // A score of 100 alone would give level 1, but the title of a level that was set comes first.
    const auto level = std::make_shared<Model::Level>();
    level->title = "9";
    EXPECT_EQ(Query::ConvertAbilityToLevel(100, level), "9");
}

TEST_F(PeopleTest, AChildSeesOnlyItsOwnDashboard) {
    LogIn();
    // For a parent an empty or unknown id leads to Mila, the first child, and never to nothing, as
    // the result is dereferenced.
    const std::pair<std::string, std::string> cases[]{{"", mila}, {ines, ines}, {"deleted", mila}};
    for (const auto& [asked, shown] : cases)
        EXPECT_EQ(Query::GetDashboardTargetUserByParam(asked)->GetId(), shown);
    EXPECT_EQ(Column(Run<DashboardChildren>("DashboardChildren"), "name"), (Lines{"Mila", "Theo", "Ines"}));
    EXPECT_EQ(Column(Run<DashboardChildren>("DashboardStatChildren"), "name"), (Lines{"Theo", "Ines"}));

    // A child of the family that was here before
    const auto stranger = std::make_shared<Model::Child>();
    stranger->id = "77";
    // One mark for each card in order, # for the active one. The stranger is none of the family's
    // children, so the first card becomes active; Theo's is the second.
    const std::pair<Record<Model::User>, const char*> choices[]{{stranger, "#.."},
                                                                {Users::GetChildren()[1], ".#."}};
    for (const auto& [chosen, marks] : choices) {
        DashboardChild::current = chosen;
        std::string shown;
        for (const auto& card : Run<DashboardChildren>("DashboardChildren").items)
            shown += card->GetPropertyValue<bool>("dashboardActive") ? '#' : '.';
        EXPECT_EQ(shown, marks);
    }

    // From here a child is active: asking for a sister gives Theo himself, and there are no cards
    // to choose others by.
    SwitchUser(theo);
    EXPECT_EQ(Query::GetDashboardTargetUserByParam(ines)->GetId(), theo);
    EXPECT_TRUE(Run<DashboardChildren>("DashboardChildren").items.empty());
    EXPECT_TRUE(Run<DashboardChildren>("DashboardStatChildren").items.empty());
}

TEST_F(PeopleTest, ASchoolPlatformDecidesWhatItsPupilsMayDo) {
    LogIn();
    SwitchUser(theo);
    // Saves the platform's data in Theo's record and spells out what is allowed, so one text
    // covers all four answers. Each call replaces the data of the one before.
    const auto allowed = [](std::optional<Model::SSOData> sso) {
        ChangeChild(theo, [&](Model::Child& child) { child.sso = sso; });
        return std::string(Restrictions::IsUserDataAvailable() ? "see " : "") +
               (Restrictions::IsUserDataModifiable() ? "change " : "") +
               (Restrictions::IsOfflineAvailalbe() ? "download " : "") +
               (Restrictions::IsCloseButtonNeeded() ? "close " : "");
    };
    EXPECT_EQ(allowed(std::nullopt), "see change download ");
    // Data left at its defaults is not the same as none: its mere presence takes away the right to
    // change.
    EXPECT_EQ(allowed(Model::SSOData()), "see download ");
    EXPECT_EQ(allowed(Model::SSOData{false, true, true, {}}), "close ");
    // Relies on the platform data that the last call above left in the active child's record.
    EXPECT_FALSE(Query::CanStartLexile(Users::GetActive()));
}

TEST_F(PeopleTest, TabsGoWithTheLastLevel) {
    LogIn();
    SwitchUser(theo);
    // Hiding level 8 leaves the tabs in place; they go once 9 is hidden.
    for (const std::size_t hidden : {8u, 9u}) {
        ChangeChild(theo, [&](Model::Child& child) {
            child.hiddenLevels.emplace(hidden, std::make_shared<Model::Term>());
        });
        EXPECT_EQ(Restrictions::IsTabsAvailable(), hidden == 8);
    }
}

}  // namespace
