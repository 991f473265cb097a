/*
 * Checks how a stored record of a child's book is merged with a later one: values that are present
 * win, and missing ones leave the stored value alone.
 */
#include "data_model/children/BookUserData.h"

#include <gtest/gtest.h>

namespace {

TEST(BookUserData, ALaterRecordWinsWhereItHasValues) {
    Model::BookUserData stored, change;
    stored.id = "12_34", stored.favourite = true, stored.timeSpent = 5, stored.lastProcessedAt = 170;
    stored.pagesVisited = {1, 2};
    change.timeSpent = 12, change.readLater = false;
    // An empty list is still a value and replaces the stored pages, unlike a list that is not set.
    change.pagesVisited.emplace();

    const auto merged = stored.MergeValues(change);
    EXPECT_EQ(merged.id, "12_34");
    EXPECT_EQ(merged.favourite, true);
    EXPECT_EQ(merged.timeSpent, 12);
    EXPECT_EQ(merged.readLater, false);
    EXPECT_TRUE(merged.pagesVisited->empty());
    EXPECT_EQ(merged.lastProcessedAt, 170) << "a record made on the device has no mark of the server";

    change.lastProcessedAt = 180;
    // Once the later record carries a mark of its own, that one wins.
    EXPECT_EQ(stored.MergeValues(change).lastProcessedAt, 180);
}

}  // namespace
