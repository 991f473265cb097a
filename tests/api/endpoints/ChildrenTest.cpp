/*
 * Checks what is fetched and sent on behalf of a user. Who is signed in decides the requests: a
 * parent's lists are asked for each child, a child's only for itself, and with nobody signed in
 * the callbacks come at once and nothing is sent. List callbacks may come several times, once for
 * each user, and each adds a line to `heard`. Answers to separate requests have no fixed order, so
 * such lines are sorted before they are compared.
 */
#include "api/ServiceTest.h"
#include "api/endpoints/EndpointProvider.h"
#include "api/endpoints/children/ComprehensionTestEndpoint.h"
#include "api/endpoints/children/ReadingHistoryEndpoint.h"
#include "api/endpoints/children/StatEndpoint.h"
#include "api/engine/AccountHandler.h"

namespace {

using namespace EndpointProvider;

class ChildrenTest : public ServiceTest {
protected:
    // For lists that come once for each user: "user: ids".
    auto Hear() {
        // A list of one test for user 13 is written as "13: 13_501", an empty one as "13:". The
        // line is added even when the list is empty, so a callback without items still counts.
        return [this](const auto& items, const std::string& userId) {
            std::string line = userId + ":";
            for (const auto& item : items) {
                line += " " + item->GetId();
                EXPECT_EQ(item->GetUserId(), userId);
            }
            heard.push_back(line);
        };
    }

    // The record is const once it is shared, so the id is set on a plain child first. It has
    // nothing but the id, which is what the calls below need for their paths.
    Record<Model::User> theo = [] {
        Model::Child child;
        child.id = "12";
        return std::make_shared<const Model::Child>(child);
    }();
};

TEST_F(ChildrenTest, FetchesListsForEachUserOfAParent) {
    SignIn("family@demo.example", "Picture-books1");
    BookBlacklistEndpoint().GetItems(Hear(), Fail());
    // Read before any frame has run: the parent's own blacklist is there at once and never asked
    // from the server. The children's lists follow when TakeHeard lets the frames run.
    EXPECT_EQ(heard, Lines{"1: blacklist_1"});
    // The parent comes last because ':' sorts after the digits, so "11:" stands before "1:". In
    // the addresses below '/' sorts before the digits, and there the parent comes first.
    EXPECT_EQ(Sort(TakeHeard()),
              (Lines{"11: blacklist_11", "12: blacklist_12", "13: blacklist_13", "1: blacklist_1"}));
    SpecialBooksEndpoint().GetItems(Hear(), Fail());
    EXPECT_EQ(Sort(TakeHeard()),
              (Lines{"11: special_11", "12: special_12", "13: special_13", "1: special_1"}));
    // Seven requests for eight lists: special books are asked for all four users, blacklists only
    // for the three children.
    EXPECT_EQ(
        Sort(TakeSent()),
        (Lines{"GET /api/mobile/books/1/specials?&userId=1", "GET /api/mobile/books/11/specials?&userId=11",
               "GET /api/mobile/books/12/specials?&userId=12", "GET /api/mobile/books/13/specials?&userId=13",
               "GET /api/mobile/books/blacklist?&userId=11", "GET /api/mobile/books/blacklist?&userId=12",
               "GET /api/mobile/books/blacklist?&userId=13"}));
}

TEST_F(ChildrenTest, FetchesAChildsOwnListsOnly) {
    SignIn("ines.park", "Ines-reads10");
    BookBlacklistEndpoint().GetItems(Hear(), Fail());
    // Taken without running frames, to catch what comes at once. For a child that is a record with
    // no user in its id; the child's own list arrives later, as "13: blacklist_13".
    EXPECT_EQ(std::exchange(heard, {}), Lines{": blacklist_"});
    SpecialBooksEndpoint().GetItems(Hear(), Fail());
    CompTestEndpoint().GetItems(Hear(), Fail());
    AnalizedVoicesEndpoint().GetItems(Hear(), Fail());
    BookUserDataEndpoint().GetItems(Hear(), Fail());
    GamePlayResultEndpointGet().GetItems(Hear(), Fail());
    // This callback also gets a language between the list and the user, which Hear has no place
    // for, so it is left out here.
    NotificationEndpoint().GetItems(
        [hear = Hear()](const auto& items, auto, const auto& id) { hear(items, id); }, Fail(),
        Translations::Lang::en);
    RunFrames();
    Lines sent = TakeSent();
    std::ranges::sort(sent);
    // Book data is asked for without a language and still sends locale=cn, while notifications
    // send the one given. The address for notifications names no user.
    EXPECT_EQ(
        sent,
        (Lines{"GET /api/mobile/books/13/specials?&userId=13", "GET /api/mobile/books/blacklist?&userId=13",
               "GET /api/mobile/child/13/analizedVoices", "GET /api/mobile/child/13/bookUserData?locale=cn",
               "GET /api/mobile/child/13/comprehensionTests", "GET /api/mobile/child/13/gamePlayResults",
               "GET /api/mobile/notifications?locale=en"}));
    // Seven lines for the seven requests. The four bare "13:" are the voices, book data, game
    // results and notifications, whose lists are empty.
    EXPECT_EQ(Sort(TakeHeard()),
              (Lines{"13:", "13:", "13:", "13:", "13: 13_501", "13: blacklist_13", "13: special_13"}));
}

TEST_F(ChildrenTest, AnswersAtOnceWhenNobodyIsSignedIn) {
    BookBlacklistEndpoint().GetItems(Hear(), Fail());
    SpecialBooksEndpoint().GetItems(Hear(), Fail());
    CompTestEndpoint().GetItems(Hear(), Fail());
    AnalizedVoicesEndpoint().GetItems(Hear(), Fail());
    BookUserDataEndpoint().GetItems(Hear(), Fail());
    GamePlayResultEndpointGet().GetItems(Hear(), Fail());
    NotificationEndpoint().GetItems([](auto&&...) { ADD_FAILURE() << "an answer"; },
                                    [this](const std::string& message, Model::ErrorCode code) {
                                        EXPECT_EQ(code, Model::ErrorCode::Unauthorized);
                                        heard.push_back(message);
                                    },
                                    Translations::Lang::en);
    // No frames are run and nothing is sorted: each callback comes inside its own call, so the
    // lines stand in the order of the calls. The blacklist still gives its one record, special
    // books name the user "not logged in", and only notifications report an error.
    EXPECT_EQ(heard, (Lines{": blacklist_", "not logged in:", ":", ":", ":", ":", "Not Logged In"}));
    EXPECT_EQ(TakeSent(), Lines{});
}

TEST_F(ChildrenTest, KeepsTheLastOfRepeatedTests) {
    SignIn("ines.park", "Ines-reads10");
    // Test 7 comes twice. The later one, "new", replaces "old", so two records are left of the
    // three.
    SetRules(R"([{"call": "GET mobile/child/13/comprehensionTests", "body": {"tests": [
        {"testId": 7, "title": "old"}, {"testId": 8}, {"testId": 7, "title": "new"}]}}])");
    CompTestEndpoint().GetItems(
        [this](const Records<Model::CompTest>& tests, const std::string&) {
            // The id joins user and test, 13 and 7 giving "13_7". Test 8 has no title, so its line
            // ends with the blank.
            for (const auto& test : tests) heard.push_back(test->GetId() + " " + test->title.value_or(""));
        },
        Fail());
    RunFrames();
    EXPECT_EQ(heard, (Lines{"13_7 new", "13_8 "}));
}

TEST_F(ChildrenTest, SendsATestThatWasTaken) {
    SignIn("ines.park", "Ines-reads10");
    Record<Model::CompTest> test;
    CompTestEndpoint().GetItems([&](const Records<Model::CompTest>& tests, auto&&) { test = tests.at(0); },
                                Fail());
    RunFrames();
    TakeSent();
    // Fetched records are const, so the taken test is a copy. The fetched one stays as it was and
    // is used again below.
    Model::CompTest taken = *test;
    // One question is enough to show the form of the body and keeps the expected text short.
    taken.questions.resize(1);
    taken.exp = "2027-01-01";
    taken.results = {{.questionId = 1, .answer = 1}};
    taken.timeOfCompletion = "2026-12-26";
    ComprehensionTestEndpoint::SendComprehensionTestForUser(
        AccountHandler::GetApiAccount(), std::make_shared<const Model::CompTest>(taken),
        [this] { heard.push_back("sent"); }, Fail());
    RunFrames();
    EXPECT_EQ(heard, Lines{"sent"});
    EXPECT_EQ(
        TakeSent(),
        Lines{R"(POST /api/mobile/child/13/comprehensionTests {"id":"13_501","userId":"13","testId":501,)"
              R"("exp":"2027-01-01","title":"The Other Sock","questions":[{"questionId":1,"bookId":11,)"
              R"("question":"What has Bo lost?","options":["A hat","A sock","A boat","A pillow"],)"
              R"("answer":"A sock"}],"results":[{"questionId":1,"answer":1}],)"
              R"("timeOfCompletion":"2026-12-26","playlistID":null})"});

    // A missing user and a missing test are each refused with a message of their own. The success
    // callbacks are left empty, as neither call may reach them.
    const auto hear = [this](const std::string& message, Model::ErrorCode) { heard.push_back(message); };
    ComprehensionTestEndpoint::SendComprehensionTestForUser({}, test, {}, hear);
    ComprehensionTestEndpoint::SendComprehensionTestForUser(theo, {}, {}, hear);
    // "sent" is still there because the check above only looked at the list and didn't take it.
    EXPECT_EQ(TakeHeard(), (Lines{"sent", "InvalidUser", "InvalidAICompTestData"}));
}

TEST_F(ChildrenTest, FetchesStatisticsAndSetsTheGoal) {
    SignIn("family@demo.example", "Picture-books1");
    SetRules(R"([{"call": "GET mobile/child/12/stat", "body": {"childId": 12, "lirraScore": 1.7}}])");
    // 1.7 is read as 1: the score is a whole number and its fraction is cut off, not rounded.
    StatEndpoint::GetStat(
        theo, [](const Record<Model::DashboardStat>& stat) { EXPECT_EQ(stat->lirraScore, 1); }, Fail());
    // The range is one day wider than the month at both ends: January 2025 is asked as 2024-12-31
    // to 2025-02-01. %5B and %5D in the address are the brackets of the filter names.
    ReadingHistoryEndpoint::GetReadingHistory(
        theo, 2025, 1, [this](const auto& days) { heard.push_back(std::to_string(days.size())); }, Fail());
    ReadingHistoryEndpoint::SetDailyGoal(
        theo, 900, [this] { heard.push_back("set"); }, Fail());
    RunFrames();
    EXPECT_EQ(Sort(TakeSent()),
              (Lines{"GET /api/mobile/child/12/stat",
                     "GET /api/mobile/child/12/"
                     "streakHistory?filters%5BdateFrom%5D=2024-12-31&filters%5BdateTo%5D=2025-02-01",
                     R"(PUT /api/mobile/child/12/readGoal {"readTimeGoal":900})"}));
    EXPECT_EQ(Sort(TakeHeard()), (Lines{"0", "set"}));
    // The day before March 2024 is the 29th, so the range has to follow leap years.
    EXPECT_EQ(ReadingHistoryEndpoint::HistoryRange(2024, 3).FromTimeS(), "2024-02-29");
}

TEST_F(ChildrenTest, SavesWhatAChildThinksOfABook) {
    SignIn("family@demo.example", "Picture-books1");
    Model::BookUserData data;
    data.userId = "12";
    data.bookId = "11";
    data.favourite = true;
    // Emptied so that no time gets into the body. Fields that have no value are left out there,
    // not written as null.
    data.lastProcessedAt = {};
    BookUserDataEndpoint().SaveBookUserData(
        [this](const Record<Model::BookUserData>& saved) {
            // The callback gets the server's record, not the one that was passed in: no pages were
            // set above, but twelve come back.
            EXPECT_EQ(saved->pagesVisited->size(), 12u);
            heard.push_back(saved->GetId());
        },
        Fail(), "12", data);
    // The id is made of the book and then the user, "11" and "12", the other way round from a
    // test's id.
    EXPECT_EQ(TakeHeard(), Lines{"11_12"});
    EXPECT_EQ(TakeSent(), Lines{"PUT /api/mobile/child/12/bookUserData/11 "
                                R"({"userId":"12","bookId":"11","favourite":true})"});
}

TEST_F(ChildrenTest, GivesBooksAndTakesThemAway) {
    SignIn("teacher@demo.example", "Chalk-and-stars2");
    const BooksAndUsers books{.userIds = {12, 13}, .bookIds = {11}};
    const auto hear = [this] { heard.push_back("done"); };
    BookUserDataEndpoint().SendBookUserAssignData(hear, Fail(), books, "7");
    // Lets the first request go before the second starts, so that POST stands before DELETE in the
    // list.
    RunFrames();
    // An empty school leaves the whole query out of the address, instead of sending an empty
    // schoolId.
    BookUserDataEndpoint().DeleteBookUserAssignData(hear, Fail(), books, "");
    EXPECT_EQ(TakeHeard(), (Lines{"done", "done"}));
    EXPECT_EQ(TakeSent(),
              (Lines{R"(POST /api/admin/users/assignBooks?schoolId=7 {"userIds":[12,13],"bookIds":[11]})",
                     R"(DELETE /api/admin/users/assignBooks {"userIds":[12,13],"bookIds":[11]})"}));
}

TEST_F(ChildrenTest, MarksAndSendsNotifications) {
    SignIn("family@demo.example", "Picture-books1");
    const auto hear = [this] { heard.push_back("done"); };
    // "1" is the account itself, so the path names no user. With "12", one of its children, the
    // request goes to that child's path.
    NotificationEndpoint().ReadNotifications(hear, Fail(), {"301"}, "1");
    RunFrames();
    NotificationEndpoint().ReadNotifications(hear, Fail(), {"302"}, "12");
    RunFrames();
    Model::Notification notification;
    notification.message = "Well done!";
    // Given in UTC, so the text ends in Z and is the same wherever the test runs.
    notification.createdAt = DateTime::FromDate(2026, 12, 24, 8, 0, 0, DateTime::Zone::Utc);
    // Fields without a value are written as null here, unlike the book data above, which leaves
    // them out.
    NotificationEndpoint().SendData(hear, Fail(), notification);
    EXPECT_EQ(TakeHeard().size(), 3u);
    EXPECT_EQ(
        TakeSent(),
        (Lines{
            R"(PUT /api/mobile/notifications {"notificationIds":["301"]})",
            R"(PUT /api/mobile/child/12/notifications {"notificationIds":["302"]})",
            R"(POST /api/mobile/notifications {"id":null,"userId":null,"from":null,"message":"Well done!",)"
            R"("link":null,"type":null,"read":false,"createdAt":"2026-12-24T08:00:00Z"})"}));
}

}  // namespace
