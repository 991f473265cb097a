/*
 * Checks which deadline FindNearest picks from several, given as days left, among them lists where
 * some or all have passed.
 */
#include "session/Deadline.h"

#include <gtest/gtest.h>

#include "base/Clock.h"

namespace {

TEST(DeadlineTest, AMissedOneGivesWayToThatOfALaterAssignment) {
    const struct {
        std::vector<int> daysLeft;
        int shown;
    } cases[] = {
        {{10, 3}, 3},        {{-10}, -10}, {{3, -10}, 3}, {{-10, 0}, 0},  // on its last day
        {{-10, -1}, -1},                                                  // and after it
        {{-1, 0}, -1},                                                    // a record and its message
        {{-2, -1, 0, 1}, 0},
    };
    for (const auto& [daysLeft, shown] : cases) {
        std::vector<Deadline> deadlines;
        // A minute is taken off so that no deadline falls on a whole day: 3 days less a minute
        // still count as 3, and a minute ago as 0.
        for (const int days : daysLeft) deadlines.emplace_back(Clock::GetNow().AddDays(days).AddSeconds(-60));
        EXPECT_EQ(Deadline::FindNearest(deadlines).daysLeft, shown) << testing::PrintToString(daysLeft);
    }
}

}  // namespace
