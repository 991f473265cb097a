#include "api/Statistics.h"

#include <algorithm>

#include "api/ReadingDays.h"
#include "store/Time.h"

Json Statistics::Of(Store& store, int child) {
    const ReadingDays days(store, child);
    const std::string today = days.Today();
    const std::string monday = Time::DaysLater(today, -Time::WeekdayOf(today));
    const std::string lastMonday = Time::DaysLater(monday, -7);
    const std::string lastMonth = Time::MonthOf(Time::DaysLater(Time::MonthOf(today) + "-01", -1));
    float total = 0, week = 0;
    int longest = 0, longestLastMonth = 0;
    for (const auto& [day, time] : days.GetTimes()) {
        total += time;
        if (day >= monday) week += time;
        const int streak = days.StreakOn(day);
        longest = std::max(longest, streak);
        if (Time::MonthOf(day) == lastMonth) longestLastMonth = std::max(longestLastMonth, streak);
    }
    int tokens = 0, thisWeek = 0, lastWeek = 0;
    for (const Json& reward : store.Of(child, "rewards")) {
        const int points = reward["points"];
        tokens += points;
        if (reward["day"] >= monday) {
            thisWeek += points;
        } else if (reward["day"] >= lastMonday) {
            lastWeek += points;
        }
    }
    const Json& claimed = store.Of(child, "claimedPlaylists");
    // Today may still be under way, so it can lengthen the streak but not break it.
    const int streak = days.CountBefore(today) + (days.Counts(today) ? 1 : 0);
    return {{"userId", child},
            {"totalTokenCount", tokens},
            {"lastWeekTokenCount", lastWeek},
            {"thisWeekTokenCount", thisWeek},
            {"todayReadTime", days.TimeOn(today)},
            {"thisWeekReadTime", week},
            {"totalReadTime", total},
            {"currentStreak", streak},
            {"lastMonthStreak", longestLastMonth},
            {"longesStreak", longest},
            {"date", Time::ToText(Time::Now())},
            {"claimedPlaylistIds", claimed.is_null() ? Json::array() : claimed}};
}

Json Statistics::History(Store& store, int child, const std::string& from, const std::string& to) {
    const ReadingDays days(store, child);
    Json history = Json::array();
    for (const auto& [day, time] : days.GetTimes()) {
        if (day < from || day > to) continue;
        // Without a zone, so that no client moves it to the day before.
        history.push_back({{"day", day + "T00:00:00"},
                           {"streak", days.StreakOn(day)},
                           {"readTimeGoal", days.GoalOn(day)},
                           {"readTime", time}});
    }
    return history;
}
