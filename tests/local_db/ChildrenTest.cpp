/*
 * Changes data that belongs to a child, such as favourites, hidden books, recordings and messages,
 * and checks that it is shown at once, survives a restart and reaches the server once. The
 * constructor logs in and makes child 12 the active user, and many tests then go offline or delay
 * an answer. Change and ReadChild alter the local state first, and the tables send it later.
 * RunFrames lets all requests finish, whereas RunFrame takes one step, so that a test can act
 * while an answer is on its way.
 */
#include <thread>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "local_db/DatabaseTest.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

namespace {

class ChildrenTest : public DatabaseTest {
protected:
    // The order matters: the account needs started tables, and the child can be chosen only after
    // the login. The first book is taken, so the test server must offer at least one.
    ChildrenTest() {
        Start();
        LogIn();
        tables->mUserTable.SwitchUser("12");
        bookId = tables->mBookTable.GetAll().front()->GetId();
    }

    // Begins with a copy of the present record, so that setting one flag keeps the other: after
    // favourite and readLater both are on. Without a record a new one is made for this book and
    // child.
    void Change(std::optional<bool> Model::BookUserData::*flag, bool isOn) {
        const auto present = tables->mBookUserDataTable.GetAciveUserDataByBookId(bookId);
        Model::BookUserData change = present ? *present : Model::BookUserData();
        change.userId = "12";
        change.bookId = bookId;
        change.*flag = isOn;
        tables->mBookUserDataTable.Save(change);
    }

    // The short sleep gives real time to the threads and to delayed answers, which would hardly
    // move if the frames followed each other at once.
    static void RunFrame() {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }

    std::string bookId;
};

TEST_F(ChildrenTest, AFavouriteIsShownAtOnceAndSentLater) {
    const auto& table = tables->mBookUserDataTable;
    const std::size_t count = table.GetAllActiveUserData().size();
    Device::Get().hasNetwork = false;
    Change(&Model::BookUserData::favourite, true);
    Change(&Model::BookUserData::readLater, true);
    const auto data = table.GetAciveUserDataByBookId(bookId);
    EXPECT_TRUE(data->favourite.value_or(false));
    EXPECT_TRUE(data->readLater.value_or(false));
    EXPECT_EQ(data->book, tables->mBookTable.GetById(bookId));
    // Two changes of one book share a record, so at most one has been added.
    EXPECT_LE(table.GetAllActiveUserData().size(), count + 1);
    tables->mUserTable.SwitchUser("1");
    EXPECT_TRUE(table.GetAllActiveUserData().empty()) << "a parent has no books of their own";

    // The program ends here, without being told; the next time there is a connection again.
    Restart();
    Start();
    Device::Get().hasNetwork = true;
    tables->FrequentItemQuery();
    RunFrames();
    // Fetches the server's list over the local one, so the flag found below has been to the server
    // and back.
    tables->mBookUserDataTable.ForceRefresh();
    RunFrames();
    // Looked up by an id made from book and child, which doesn't depend on the user who is active
    // after the restart.
    const auto sent = tables->mBookUserDataTable.GetById(DatabaseBookUserData::MakeId(bookId, "12"));
    EXPECT_TRUE(sent->favourite.value_or(false));
    TakeWhole();
    tables->FrequentItemQuery();
    RunFrames();
    // What the server has accepted must not be sent a second time.
    EXPECT_EQ(TakeSent(), Lines()) << "something is still to be sent";
}

// A child taps the heart on a slow line, and at no moment sees another state than the last one.
TEST_F(ChildrenTest, TheLastTapWinsWhateverTheOrderOfTheAnswers) {
    const std::string change = R"("PUT mobile/child/12/bookUserData/)" + bookId + '"';
    // In the first case every answer to a change is slow. In the second just the first one is, so
    // the answer to a later tap can overtake it. In the third the list was asked for before the
    // tap and arrives after it, still with the old state.
    const std::pair<std::string, std::vector<bool>> cases[] = {
        {R"("wait": 0.2, "times": -1, "call": )" + change, {true, false, true}},
        {R"("wait": 0.2, "call": )" + change, {true, false}},
        {R"("call": "GET mobile/child/12/bookUserData", "after": )" + change, {true}},
    };
    auto& table = tables->mBookUserDataTable;
    const auto isOn = [&] { return table.GetAciveUserDataByBookId(bookId)->favourite.value_or(false); };
    for (const auto& [rule, taps] : cases) {
        // Each case begins with the flag off, here and on the server.
        Change(&Model::BookUserData::favourite, false);
        RunFrames();
        SetRules("[{" + rule + "}]");
        // Sends off a request for the list, so that the taps happen while it is on its way.
        table.ForceRefresh();
        RunFrame();
        for (const bool tap : taps) Change(&Model::BookUserData::favourite, tap);
        int wrongFrames = 0;
        // Looks at the flag in each frame until nothing is being fetched or worked on, so even a
        // short flicker back to an older state is counted.
        for (; HttpClient::IsBusy() || Background::IsBusy(); RunFrame()) wrongFrames += isOn() != taps.back();
        EXPECT_EQ(wrongFrames, 0) << rule;
        EXPECT_EQ(isOn(), taps.back()) << rule;

        // Without rules a fresh list arrives at once and shows which tap the server has kept as
        // the last.
        SetRules("[]");
        table.ForceRefresh();
        RunFrames();
        EXPECT_EQ(isOn(), taps.back()) << "on the server, " << rule;
    }
}

// The server's list has never arrived on this device.
TEST_F(ChildrenTest, AFavouriteNeedsNoListOfTheServer) {
    Device::Get().hasNetwork = false;
    Restart();
    // Removed between the restart and the next start, so the tables find no files and can fetch
    // none. The id of the book is still known from the constructor.
    Files::Remove(Folders::GetData());
    Start();
    Change(&Model::BookUserData::favourite, true);
    Restart();
    Start();
    // The second restart shows that the change was stored although there was no list to add it to.
    const auto data = tables->mBookUserDataTable.GetById(DatabaseBookUserData::MakeId(bookId, "12"));
    ASSERT_TRUE(data);
    EXPECT_TRUE(data->favourite.value_or(false));
}

// The program ends without being told, and its next start needs the lists.
TEST_F(ChildrenTest, TheirListsAreOnTheDiskAsSoonAsTheyArrive) {
    Device::Get().hasNetwork = false;
    Restart();
    Start();
    // Offline means that there is data from the disk. A table that found none would report NoData.
    EXPECT_EQ(tables->mBookUserDataTable.GetSyncState(), SyncState::Offline);
    EXPECT_EQ(tables->mNotificationTable.GetSyncState(), SyncState::Offline);
}

TEST_F(ChildrenTest, HidesBooksFromTheChildTheyAreHiddenFrom) {
    SetRules(R"([{"call": "GET mobile/books/blacklist", "times": -1, "body": "{\"result\": {\"bookIds\": [)" +
             bookId + R"(]}}"}])");
    tables->mBookBlacklistTable.ForceRefresh();
    RunFrames();
    // The list of books leaves out what is hidden from the active child, but a look-up by id
    // doesn't. For user 1 the books are all there again.
    EXPECT_TRUE(tables->mBookTable.GetAll().empty());
    EXPECT_TRUE(tables->mBookTable.GetById(bookId)) << "who has its id may open it";
    tables->mUserTable.SwitchUser("1");
    EXPECT_FALSE(tables->mBookTable.GetAll().empty());
}

TEST_F(ChildrenTest, RecordingsOfOnePageInTheSameSecondAreAllKept) {
    const std::string answer =
        R"("body": {"result": [{"recordingId": "601", "bookId": "11", "pageNumber": 6, )"
        R"("pageGuid": "goose", "recordTime": "2026-12-24T10:00:00"}]}})";
    // Both children get an answer that is the same in all its fields. Two entries remain only if
    // the child is part of what tells recordings apart.
    SetRules(R"([{"call": "GET mobile/child/11/analizedVoices", )" + answer +
             R"(, {"call": "GET mobile/child/12/analizedVoices", )" + answer + "]");
    tables->mAnalizedVoicesTable.ForceRefresh();
    RunFrames();
    EXPECT_EQ(tables->mAnalizedVoicesTable.GetAll().size(), 2u);
}

TEST_F(ChildrenTest, ADismissedMessageStaysAway) {
    SetRules(R"([{"call": "GET mobile/child/12/notifications", "times": -1, "body": "{\"result\": [)"
             R"({\"id\": 7, \"message\": \"Hello\", \"createdAt\": \"2026-12-24T10:00:00Z\"}]}"}])");
    auto& table = tables->mNotificationTable;
    table.ForceRefresh();
    RunFrames();
    EXPECT_EQ(table.GetUserNotifications("12").size(), 1u);
    EXPECT_TRUE(table.GetUserNotifications("11").empty());

    Device::Get().hasNetwork = false;
    // The message disappears at once, though the server can't be told yet.
    table.ReadChild("7", "12");
    RunFrames();
    EXPECT_TRUE(table.GetUserNotifications("12").empty());

    Device::Get().hasNetwork = true;
    // Refuses the first attempt, so the dismissal has to be kept. The second SendIfNeeded sends it
    // again, and the third has nothing left to send.
    SetRules(R"([{"call": "PUT mobile/*", "status": 429}])");
    table.SendIfNeeded();
    TakeWhole();
    table.SendIfNeeded();
    RunFrames();
    EXPECT_EQ(TakeSent(), Lines{R"(PUT /api/mobile/child/12/notifications {"notificationIds":["7"]})"});
    table.SendIfNeeded();
    RunFrames();
    EXPECT_EQ(TakeSent(), Lines());

    // The answer to the first says nothing of the second.
    SetRules(R"([{"call": "PUT mobile/*", "wait": 0.3}, {"call": "PUT mobile/*", "status": 429}])");
    table.ReadChild("8", "12");
    // Eight steps of 20 milliseconds are about 0.16 seconds, enough to send the first request and
    // too short for its answer.
    for (int i = 0; i < 8; ++i) RunFrame();  // side by side, either could come first
    table.ReadChild("9", "12");
    RunFrames();
    TakeWhole();
    table.SendIfNeeded();
    RunFrames();
    // The late success of 8 must not mark 9 as sent, and the refusal of 9 must not bring 8 back.
    EXPECT_EQ(TakeSent(), Lines{R"(PUT /api/mobile/child/12/notifications {"notificationIds":["9"]})"});
}

// The list that is on its way was written before.
TEST_F(ChildrenTest, AMessageIsDismissedAlsoWhileTheListArrives) {
    const std::string message = R"("call": "GET mobile/child/12/notifications", "body": {"result": [)"
                                R"({"id": 7, "message": "Hello", "createdAt": "2026-12-24T10:00:00Z"}]})";
    auto& table = tables->mNotificationTable;
    // The first list comes at once. The second is held back until the dismissal was sent, yet it
    // still contains message 7, which must not appear again.
    SetRules("[{" + message + "}, {" + message + R"(, "after": "PUT mobile/child/12/notifications"}])");
    table.ForceRefresh();
    RunFrames();
    ASSERT_EQ(table.GetUserNotifications("12").size(), 1u);

    table.ForceRefresh();
    // One step sends the request for the list, so that the message is dismissed after it was asked
    // for and before it arrives.
    RunFrame();
    table.ReadChild("7", "12");
    RunFrames();
    EXPECT_TRUE(table.GetUserNotifications("12").empty());
}

}  // namespace
