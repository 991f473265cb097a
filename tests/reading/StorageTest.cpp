/*
 * Checks the places where a reader sees stored books and deletes them: the storage window and the
 * tiles of the library. Archives are planted in the data folder or stored by opening a book, and
 * the folder is compared after the run.
 */
#include "ReadingTest.h"

namespace {

using StorageTest = ReadingTest;

TEST_F(StorageTest, TheWindowListsArchivesAndDeletesOneOrAll) {
    // This is 1.5 MB, and with the next file 2.5 MB. Both are shown as 2, since a half is rounded
    // to the even number.
    Files::Write(GetData() + "/books/11_old_book.lrr", std::string(3 << 19, 'x'));
    Files::Write(GetData() + "/books/99_1_book.lrr", std::string(1 << 20, 'x'));
    const std::string openWindow = "screen Dashboard 1\nrun 1\nscreen StorageWindow\nrun 1\n";
    Drive(openWindow + R"(expect FileTitle text "obsolete book id: 11"
expect FileSize text "2 mb"
expect Sum/Total text "2 mb"
tap StoredFile/Delete
expect FileTitle text "obsolete book id: 99"
)" + Open("14") +
          openWindow + "expect FileTitle text \"The Puddle\"\nquit\n");
    EXPECT_EQ(GetStoredBooks(), (Texts{"folder 14", "archive 14", "archive 99"}));

    Drive(openWindow + "tap DeleteAll\nexpect Body/Empty active true\n");
    EXPECT_EQ(GetStoredBooks(), Texts{});
}

TEST_F(StorageTest, HoldingABookOffersToDeleteItWithItsOlderVersions) {
    Files::Write(GetData() + "/books/14_0_book.lrr", "an older version");
    const std::string hold =
        "press StoredBookTile\nrun 1\nrelease\nexpect StoredBookTile/Delete active true\n";
    // The tap beside the tile only takes the offer back. After the second hold both archives of
    // book 14 go, while the unpacked folder stays.
    Drive(Open("14") + "screen Library 8\nrun 5\n" + hold + R"(tap @640,795
expect StoredBookTile/Delete active false
)" + hold +
          "tap StoredBookTile/Delete\nexpect Navigator activeScreen Library\n");
    EXPECT_EQ(GetStoredBooks(), Texts{"folder 14"});
}

TEST_F(StorageTest, AChildOnAParentsAccountIsNotOfferedToDeleteABook) {
    // The long press offers nothing here, so letting go works like a tap and opens the details.
    Drive(R"(until 20 Library active true
screen ProfileSelector
run 0.5
tap Reader#3
until 20 Library active true
)" + Open("14") +
              R"(screen Library 8
run 5
press StoredBookTile
run 1
expect StoredBookTile/Delete active false
release
until 2 Navigator activeScreen BookDetails
)",
          "robin");
}

}  // namespace
