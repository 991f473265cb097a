/*
 * Checks that a map is walked in the order of insertion, also after erasing.
 */
#include "base/OrderedMap.h"

#include <gtest/gtest.h>

TEST(OrderedMap, FindsAndKeepsTheOrderAtEverySize) {
    OrderedMap<int, int> map;
    for (int i = 0; i < 40; ++i) map[39 - i] = i;
    for (int i = 0; i < 40; i += 2) EXPECT_TRUE(map.erase(i));
    EXPECT_FALSE(map.erase(0));
    map[0] = 7;
    EXPECT_EQ(map.size(), 21u);
    int expected = 39;
    for (const auto& [key, value] : map) {
        // The walk gives 39, 37 and so on to 1, then 0, which was erased and so returned at the
        // end.
        EXPECT_EQ(key, key == 0 ? 0 : expected);
        EXPECT_EQ(map.find(key)->second, value);
        expected -= 2;
    }
    EXPECT_EQ(map.find(2), map.end());
}
