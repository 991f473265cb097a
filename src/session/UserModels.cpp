/*
 * Turns user records into the models that screens show: the full UserBase of one person, and the
 * Profile card. Both begin with SetIdentity, which fills in the name and role flags or, without a
 * user, the guest's wording. GetUser then adds the features and the part for a child or a
 * grown-up, in that order, as later steps read fields that earlier ones set. The features follow
 * the active user, even in a model of somebody else.
 */
#include "session/UserModels.h"

#include "base/Clock.h"
#include "base/Unicode.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/layout/Mobile.h"
#include "session/DashboardChild.h"
#include "session/Restrictions.h"
#include "session/Users.h"

using ScreenModel::Profile;
using ScreenModel::UserBase;

namespace {

constexpr std::size_t mostChildren = 3;
constexpr int oldest = 120;  // years

// Works for both model types, which share these field names. A guest gets just a name and a
// monogram; the id and the role flags keep their defaults.
template <class Card>
void SetIdentity(Card& card, const Record<Model::User>& user) {
    card.name = user ? user->GetName() : TranslationManager::GetTranslation("not_registered");
    card.monogram = user ? Query::GetMonogram(card.name) : TranslationManager::GetTranslation("me");
    if (!user) return;
    card.id = user->GetId();
    card.username = user->username.value_or("");
    card.child = Users::AsChild(user) != nullptr;
    card.teacher = Users::IsTeacher(user);
    card.adult = !card.child && !card.teacher;
    card.canStartPlacementTest = Query::CanStartAssessment(user);
    card.canStartLexile = Query::CanStartLexile(user);
}

// A missing avatar, missing URLs or an empty best URL all end in hasAvatar being false, so callers
// may pass null.
template <class Card>
void SetAvatar(Card& card, const Record<Model::Avatar>& avatar) {
    card.hasAvatar = avatar && avatar->mediaUrls && !avatar->mediaUrls->GetOptimal().empty();
    if (card.hasAvatar) card.avatarImage = DynamicImage(avatar->mediaUrls, false, true);
}

void SetFeatures(UserBase& model) {
    model.onIosOrAndroid = model.onAndroid = true;
    model.onMobile = Mobile::IsMobile();
    model.isOfflineAvailable = Restrictions::IsOfflineAvailalbe();
    model.isTabsAvailable = Restrictions::IsTabsAvailable();
    model.isCloseButtonAvailable = Restrictions::IsCloseButtonNeeded();
    model.isUserDataAvailable = Restrictions::IsUserDataAvailable();
    model.isUserDataModifiable = Restrictions::IsUserDataModifiable();
    model.isDashboardAvailable = Restrictions::IsDashboardAvailable();
    model.isBookViewRestricted = Restrictions::IsBookViewRestricted();
    model.isSimilarBooksAvailable = Restrictions::IsSimilarBooksAvailable();
    model.isContinueTabAvailable = Restrictions::IsContinueTabAvaialble();
}

// Needs SetIdentity and SetFeatures to have run: the email is copied from the username, and the
// right to delete the account from isUserDataModifiable.
void SetGrownUp(UserBase& model, const Model::User& user) {
    const std::size_t childCount = Users::GetChildren().size();
    model.hasChildren = childCount > 0;
    // Two children still leave room for one more; three don't.
    model.canAddChild = childCount < mostChildren;
    model.canDeleteAccount = model.isUserDataModifiable;
    model.email = model.username;
    model.hasEmailAdded = !model.email.empty();
    model.mobileNumber = user.mobileNumber.value_or("");
    model.hasMobileNumber = !model.mobileNumber.empty();
}

void SetChild(UserBase& model, const Model::Child& child) {
    model.isVoiceRecordingEnabled = child.isVoiceRecordingEnabled.value_or(false);
    // Goes through the avatar table by id, whereas the profile card uses the avatar that the
    // child's record holds.
    if (child.avatar) SetAvatar(model, LocalData::avatarTable().GetById(child.avatar->GetId()));
    if (child.ability) model.ability = std::to_string(*child.ability);
    // The uncertainty is shown only along with a test date; the ability above doesn't depend on
    // one.
    if (!child.lexileTestDate) return;
    model.lexileTestDateTime = child.lexileTestDate->ToBritish();
    if (child.uncertaintity) model.uncertainty = std::to_string(*child.uncertaintity);
}

// Looks up by model.id, so SetIdentity must come first. Without statistics the fields keep their
// defaults.
void SetStatistics(UserBase& model) {
    const IStatisticsProvider& provider = LocalData::statisticsProvider();
    const auto statistics = provider.GetStatistics(model.id);
    if (!statistics) return;
    model.tokens = statistics->totalTokenCount;
    model.rewardTokens = statistics->rewardTokens;
    model.dayStreak = statistics->currentStreak;
    model.dailyGoalPercentage = static_cast<float>(model.dayStreak);
    model.dailyGoalMinPercentage = provider.TodayGoalProgress(model.id);
    // Progress is a fraction of the goal: 0.5 is half of it, and 1 or more completes it.
    model.dailyGoalMinCompleted = model.dailyGoalMinPercentage >= 1;
}

void SetReadingLevel(Profile& card, const Model::Child& child) {
    // A level set on the child wins over the one worked out from the ability.
    card.level = Query::ConvertAbilityToLevel(child.ability, child.level);
    card.lexileTestPassed = child.ability.has_value();
    if (child.lexileTestDate)
        card.lexileTestDate = Wording::Date("date_long", child.lexileTestDate->ToLocal());
    if (child.ability) {
        const std::string score = std::to_string(*child.ability);
        card.lexile = score + "L";
        // The pieces are joined as they are, so any blanks around the score have to come from the
        // translations. A score of 650 reads "650L" in the field above but plain "650" here.
        card.lexileInfoText = card.name + TranslationManager::GetTranslation("is_a") + score +
                              TranslationManager::GetTranslation("level_lexile_learner");
    } else {
        card.lexile = TranslationManager::GetTranslation("data_not_available");
        card.lexileInfoText = TranslationManager::GetTranslation("lexile_learner_level_text");
    }
}

// Takes a whole UTF-8 character, not one byte, so that an initial isn't cut in half. An empty text
// gives an empty result.
std::string_view GetFirstCharacter(std::string_view text) {
    // Bytes after the first have 10 as their top bits: "é" is c3 a9, and a9 & c0 is 80, so its
    // length becomes 2.
    const auto continues = [](char byte) { return (byte & 0xc0) == 0x80; };
    std::size_t length = 1;
    while (length < text.size() && continues(text[length])) ++length;
    return text.substr(0, length);
}

}  // namespace

std::shared_ptr<UserBase> Query::GetUser(const Record<Model::User>& user) {
    auto model = std::make_shared<UserBase>();
    SetIdentity(*model, user);
    SetFeatures(*model);
    model->loggedIn = user != nullptr;
    // A guest matches neither branch and keeps the defaults for everything that belongs to a role.
    if (const auto child = Users::AsChild(user)) {
        SetChild(*model, *child);
        SetStatistics(*model);
    } else if (UserIsTeacherOrParent(user)) {
        SetGrownUp(*model, *user);
    }
    return model;
}

std::shared_ptr<Profile> Query::CreateProfileFromUser(const Record<Model::User>& user) {
    auto card = std::make_shared<Profile>();
    SetIdentity(*card, user);
    // IsSame is false for null, so a guest's card is never marked active, here or for the
    // dashboard.
    card->active = Users::IsSame(user, Users::GetActive());
    card->dashboardActive = Users::IsSame(user, DashboardChild::GetTarget());
    const auto child = Users::AsChild(user);
    if (!child) {
        // SetIdentity returns early for a guest, so the flag is set here for a card without a user
        // as well.
        card->adult = !card->teacher;
        card->typeText = card->teacher ? TranslationManager::GetTranslation("teacher")
                                       : TranslationManager::GetTranslation("parent");
        card->canEditPassword = user != nullptr;
        return card;
    }
    SetAvatar(*card, child->avatar);
    SetReadingLevel(*card, *child);
    // Holds while the logged-in user is the active one, so not after the account has switched to
    // one of its children.
    card->canEditPassword = Users::IsSame(Users::GetActive(), Users::GetLoggedIn());
    // Only matters without a stored birth year: an age of 300 counts as 120, and a missing age as
    // 0, which gives the current year.
    const int age = std::clamp(child->age.value_or(0), 0, oldest);
    card->birthYear = std::to_string(child->birthyear.value_or(Clock::GetNow().GetParts().year - age));
    return card;
}

// Two blanks in a row have an empty word between them, which counts as one of the three.
std::string Query::GetMonogram(std::string_view name) {
    std::string initials;
    // "Ann  Bea Cy", with two blanks, yields "Ann", "" and "Bea", hence "AB"; with single blanks
    // it is "ABC".
    for (const auto word : name | std::views::split(' ') | std::views::take(3)) {
        initials += GetFirstCharacter({word.begin(), word.end()});
    }
    return Unicode::ToUpper(initials);
}
