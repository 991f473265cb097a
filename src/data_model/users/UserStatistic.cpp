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

DateTime UserStatistic::GetDay() const {
    const bool isUniversal = date.zone != DateTime::Zone::Local || date.text.ends_with("+00:00");
    return isUniversal ? date.ToLocal().GetDate() : date.GetDay();
}

UserStatistic UserStatistic::Copy() const {
    UserStatistic copy = *this;
    copy.id.reset();
    copy.rewardTokens = 0;
    return copy;
}

}  // namespace Model
