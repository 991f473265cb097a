/*
 * Describes a child's reading figures and makes the copy from which counting goes on.
 */
#include "data_model/users/UserStatistic.h"

namespace Model {

void UserStatistic::Describe(Fields& f) {
    DatabaseItem::Describe(f);
    f("userId", userId)("totalTokenCount", totalTokenCount)("lastWeekTokenCount", lastWeekTokenCount);
    f("thisWeekTokenCount", thisWeekTokenCount)("rewardTokens", rewardTokens);
    f("todayReadTime", todayReadTime)("thisWeekReadTime", thisWeekReadTime);
    f("totalReadTime", totalReadTime)("currentStreak", currentStreak);
    f("lastMonthStreak", lastMonthStreak)("longesStreak", longesStreak)("date", date);
    f("claimedPlaylistIds", claimedPlaylistIds);
}

UserStatistic UserStatistic::Copy() const {
    UserStatistic copy = *this;
    // The copy is a new record rather than a second one under the same id, and its bonus starts
    // from zero. All other figures, the date and the claimed playlists carry over.
    copy.id.reset();
    copy.rewardTokens = 0;
    return copy;
}

}  // namespace Model
