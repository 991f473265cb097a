/*
 * Checks that a book inserted twice stays one record, that records survive saving and loading, and
 * that an unreadable file gives an empty library.
 */
#include "local_db/JsonDatabase.h"

#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Folders.h"

TEST(JsonDatabaseTest, KeepsOneRecordOfEachBook) {
    Files::Remove(Folders::GetData() + "/libary.json");
    JsonDatabase database;
    database.Initialize();
    database.InsertData({.mBookName = "The Other Sock", .mIsFavourite = true});
    // The existing record is returned, not the new one whose flag isn't set.
    EXPECT_TRUE(database.InsertData({.mBookName = "The Other Sock"}).mIsFavourite);
    database.SaveAll();

    JsonDatabase next;
    next.Initialize();
    ASSERT_EQ(next.GetLibaryItems().size(), 1u);
    EXPECT_TRUE(next.GetLibaryItems()[0].mIsFavourite);

    Files::Write(Folders::GetData() + "/libary.json", "no index");
    next.Initialize();
    EXPECT_TRUE(next.GetLibaryItems().empty());
}
