#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "local_db/DatabaseTest.h"

namespace {

class ChildrenTest : public DatabaseTest {
protected:
    ChildrenTest() {
        Start();
        LogIn();
        tables->mUserTable.SwitchUser("12");
        bookId = tables->mBookTable.GetAll().front()->GetId();
    }

    void Change(std::optional<bool> Model::BookUserData::*flag, bool isOn) {
        const auto present = tables->mBookUserDataTable.GetAciveUserDataByBookId(bookId);
        Model::BookUserData change = present ? *present : Model::BookUserData();
        change.userId = "12";
        change.bookId = bookId;
        change.*flag = isOn;
        tables->mBookUserDataTable.Save(change);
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
    EXPECT_LE(table.GetAllActiveUserData().size(), count + 1);
    tables->mUserTable.SwitchUser("1");
    EXPECT_TRUE(table.GetAllActiveUserData().empty()) << "a parent has no books of their own";

    // The program ends here, without being told; the next time there is a connection again.
    Restart();
    Start();
    Device::Get().hasNetwork = true;
    tables->FrequentItemQuery();
    RunFrames();
    tables->mBookUserDataTable.ForceRefresh();
    RunFrames();
    const auto sent = tables->mBookUserDataTable.GetById(DatabaseBookUserData::MakeId(bookId, "12"));
    EXPECT_TRUE(sent->favourite.value_or(false));
    TakeWhole();
    tables->FrequentItemQuery();
    RunFrames();
    EXPECT_EQ(TakeSent(), Lines()) << "something is still to be sent";
}

// The server's list has never arrived on this device.
TEST_F(ChildrenTest, AFavouriteNeedsNoListOfTheServer) {
    Device::Get().hasNetwork = false;
    Restart();
    Files::Remove(Folders::GetData());
    Start();
    Change(&Model::BookUserData::favourite, true);
    Restart();
    Start();
    const auto data = tables->mBookUserDataTable.GetById(DatabaseBookUserData::MakeId(bookId, "12"));
    ASSERT_TRUE(data);
    EXPECT_TRUE(data->favourite.value_or(false));
}

TEST_F(ChildrenTest, HidesBooksFromTheChildTheyAreHiddenFrom) {
    SetRules(R"([{"call": "GET mobile/books/blacklist", "times": -1, "body": "{\"result\": {\"bookIds\": [)" +
             bookId + R"(]}}"}])");
    tables->mBookBlacklistTable.ForceRefresh();
    RunFrames();
    EXPECT_TRUE(tables->mBookTable.GetAll().empty());
    EXPECT_TRUE(tables->mBookTable.GetById(bookId)) << "who has its id may open it";
    tables->mUserTable.SwitchUser("1");
    EXPECT_FALSE(tables->mBookTable.GetAll().empty());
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
    table.ReadChild("7", "12");
    RunFrames();
    EXPECT_TRUE(table.GetUserNotifications("12").empty());

    Device::Get().hasNetwork = true;
    TakeWhole();
    table.SendIfNeeded();
    RunFrames();
    EXPECT_EQ(TakeSent(), Lines{R"(PUT /api/mobile/child/12/notifications {"notificationIds":["7"]})"});
    table.SendIfNeeded();
    RunFrames();
    EXPECT_EQ(TakeSent(), Lines());
}

}  // namespace
