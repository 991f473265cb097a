/*
 * Checks how the kinds of users are stored, read, copied, merged and cleaned. Stored text names
 * the class of a user where it is needed, so that a list of mixed users comes back as the same
 * kinds. Copies and merges don't keep everything: which members survive depends on the kinds
 * involved.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "data_model/users/Child.h"
#include "data_model/users/Teacher.h"

namespace {

using Users = std::vector<std::shared_ptr<const Model::User>>;

TEST(User, StoredUsersComeBackAsTheirKinds) {
    auto child = std::make_shared<Model::Child>();
    child->id = "7";
    // An empty list must come back as present, while badges, which are never set, must come back
    // as missing.
    child->interestedTopics.emplace();
    auto teacher = std::make_shared<Model::Teacher>();
    teacher->schoolName = "Hill";
    const Users users{child, teacher, std::make_shared<Model::Adult>(), std::make_shared<Model::User>()};

    const std::string text = Json::Write(users);
    EXPECT_TRUE(text.starts_with(
        R"([{"$type":"Lirra.DataConnection.Model.Child, Lirra.DataConnection.Model","id":"7")"));
    // A plain user is written without a "$type", which is how it is told from the other kinds.
    EXPECT_TRUE(
        text.ends_with(R"(,{"id":null,"username":null,"mobileNumber":null,"name":null,"avatar":null,)"
                       R"("type":null,"sso":null,"IsUserSSO":false,"IsOfflineAvailable":true,)"
                       R"("IsViewRestricted":false,"IsCloseButtonNeeded":false,"IsStayLoggedIn":false}])"))
        << text;

    const auto read = Json::Read<Users>(text);
    ASSERT_EQ(read.size(), 4u);
    const auto& readChild = dynamic_cast<const Model::Child&>(*read[0]);
    EXPECT_TRUE(readChild.interestedTopics);
    EXPECT_FALSE(readChild.badges);
    EXPECT_EQ(dynamic_cast<const Model::Teacher&>(*read[1]).schoolName, "Hill");
    for (std::size_t i = 2; i < 4; ++i) EXPECT_EQ(typeid(*read[i]), typeid(*users[i]));
}

TEST(User, ReadsItsOptions) {
    struct Case {
        const char* account;
        bool isOffline, isRestricted;
    };
    const Case cases[] = {
        {R"({})", true, false},
        {R"({"sso": {}})", true, false},
        {R"({"sso": {"isOfflineAvailable": false, "isViewRestricted": true}})", false, true},
    };
    for (const Case& c : cases) {
        const auto user = Json::Read<Model::User>(c.account);
        EXPECT_EQ(user.IsOfflineAvailable(), c.isOffline) << c.account;
        EXPECT_EQ(user.IsViewRestricted(), c.isRestricted) << c.account;
    }
    Model::Child child;
    // The 0 stands for a goal that is not set, and this case has to come first because the child
    // is reused. The default is 1200 seconds, and 120 is raised to the least goal of 300.
    for (const auto& [goal, read] : {std::pair{0, 1200}, {120, 300}, {900, 900}}) {
        if (goal) child.readTimeGoal = goal;
        EXPECT_EQ(child.GetReadTimeGoal(), read);
    }
    child.name = "  \tAnn B  ";
    // Only spaces are trimmed, so the tab stays.
    EXPECT_EQ(child.GetName(), "\tAnn B");
    child.name = "  ";
    EXPECT_EQ(child.GetName(), "");
}

TEST(User, ACopyOfAChildCarriesOnlyWhatProfilesSend) {
    Model::Child child;
    child.id = "7", child.username = "ann", child.mobileNumber = "1", child.type = "Child", child.age = 6;
    child.level = std::make_shared<Model::Level>();
    child.statistics = std::make_shared<Model::UserStatistic>();
    child.hiddenLevels.emplace();
    child.readTimeGoal = 900;

    const auto copy = Model::Copy(child);
    EXPECT_EQ(copy->username, "ann");
    EXPECT_EQ(copy->type, "Child");
    // The copy shares the statistics object with the child, so a change made through one would
    // show in the other.
    EXPECT_EQ(copy->statistics, child.statistics);
    EXPECT_FALSE(copy->mobileNumber || copy->level || copy->hiddenLevels || copy->readTimeGoal);

    Model::Child change;
    change.name = "Ann", change.age = 7, change.type = "Adult";
    change.interestedTopics.emplace();
    const auto merged = std::dynamic_pointer_cast<Model::Child>(child.MergeValues(&change));
    ASSERT_TRUE(merged);
    EXPECT_EQ(merged->name, "Ann");
    EXPECT_EQ(merged->age, 7);
    EXPECT_EQ(merged->username, "ann");
    // The type stays that of the child that is merged into, though the change says otherwise.
    EXPECT_EQ(merged->type, "Child");
    EXPECT_TRUE(merged->interestedTopics);
}

TEST(User, MergesAsTheKindThatBothAre) {
    Model::Teacher teacher;
    teacher.mobileNumber = "1", teacher.schoolName = "Hill", teacher.type = "Teacher";
    Model::Adult adult;
    adult.name = "Bo", adult.type = "Adult";
    Model::User user;
    user.type = "other";

    const auto asAdult = teacher.MergeValues(&adult);
    // A teacher and an adult have the adult's members in common, so the result is an adult. It
    // keeps the teacher's type but not the mobile number.
    EXPECT_EQ(typeid(*asAdult), typeid(Model::Adult));
    EXPECT_EQ(asAdult->name, "Bo");
    EXPECT_EQ(asAdult->type, "Teacher");
    EXPECT_FALSE(asAdult->mobileNumber);

    const auto asUser = teacher.MergeValues(&user);
    EXPECT_EQ(typeid(*asUser), typeid(Model::User));
    // With a plain user it is the other way round: the type comes from the argument, and the
    // number is kept.
    EXPECT_EQ(asUser->type, "other");
    EXPECT_EQ(asUser->mobileNumber, "1");
    EXPECT_EQ(Model::Copy(teacher)->schoolName, "Hill");
}

TEST(User, AnUnchangedNameToSignInWithIsNotSent) {
    Model::Child child;
    Model::Adult adult;
    child.username = adult.username = "ann";
    // For a child the argument decides whether the name stays, whereas an adult loses it even with
    // true.
    child.Clean(true), adult.Clean(true);
    EXPECT_TRUE(child.username);
    EXPECT_FALSE(adult.username);
    child.Clean(false);
    EXPECT_FALSE(child.username);
}

}  // namespace
