#include "api/Statistics.h"

#include <algorithm>

#include "store/Time.h"

namespace {

constexpr int usualGoal = 1200;  // seconds a day

struct Days {
    std::map<std::string, float> times;
    float goal;

    float TimeOn(const std::string& day) const {
        const auto found = times.find(day);
        return found == times.end() ? 0 : found->second;
    }
    // Days in a row that reached the goal, up to this one; today may still be under way.
    int StreakOn(const std::string& day) const {
        int streak = TimeOn(day) >= goal ? 1 : 0;
        for (std::string before = Time::DaysLater(day, -1); TimeOn(before) >= goal;
             before = Time::DaysLater(before, -1)) {
            ++streak;
        }
        return streak;
    }
};

Days DaysOf(Store& store, const Json& child) {
    return {Statistics::TimePerDay(store, child["id"]), child.value("readTimeGoal", usualGoal) * 1.0f};
}

std::string Monday(const std::string& day) {
    const std::int64_t days = *Time::Parse(day) / (24LL * 60 * 60 * 1000);  // since a Thursday
    return Time::DaysLater(day, -static_cast<int>((days + 3) % 7));
}

}  // namespace

std::map<std::string, float> Statistics::TimePerDay(Store& store, int child) {
    std::map<std::string, float> times;
    for (const Json& reading : store.Of(child, "readings")) {
        times[Time::DayOf(reading["startedAt"])] += reading["duration"].get<float>();
    }
    return times;
}

Json Statistics::Of(Store& store, const Json& child) {
    const Days days = DaysOf(store, child);
    const std::string today = Time::Today();
    const std::string monday = Monday(today), lastMonday = Time::DaysLater(monday, -7);
    float total = 0, week = 0;
    int longest = 0, lastMonth = 0;
    for (const auto& [day, time] : days.times) {
        total += time;
        if (day >= monday) week += time;
        const int streak = days.StreakOn(day);
        longest = std::max(longest, streak);
        if (day.substr(0, 7) == Time::DaysLater(today.substr(0, 8) + "01", -1).substr(0, 7)) {
            lastMonth = std::max(lastMonth, streak);
        }
    }
    int tokens = 0, thisWeek = 0, lastWeek = 0;
    for (const Json& reward : store.Of(child["id"], "rewards")) {
        const int points = reward["points"];
        tokens += points;
        if (reward["day"] >= monday) {
            thisWeek += points;
        } else if (reward["day"] >= lastMonday) {
            lastWeek += points;
        }
    }
    Json claimed = store.Of(child["id"], "claimedPlaylists");
    return {{"userId", child["id"]},
            {"totalTokenCount", tokens},
            {"lastWeekTokenCount", lastWeek},
            {"thisWeekTokenCount", thisWeek},
            {"todayReadTime", days.TimeOn(today)},
            {"thisWeekReadTime", week},
            {"totalReadTime", total},
            {"currentStreak", days.StreakOn(today)},
            {"lastMonthStreak", lastMonth},
            {"longesStreak", longest},
            {"date", Time::ToText(Time::Now())},
            {"claimedPlaylistIds", claimed.is_null() ? Json::array() : claimed}};
}

Json Statistics::History(Store& store, const Json& child, const std::string& from, const std::string& to) {
    const Days days = DaysOf(store, child);
    Json history = Json::array();
    for (const auto& [day, time] : days.times) {
        if (day < from || day > to) continue;
        history.push_back({{"day", day + "T00:00:00Z"},
                           {"streak", days.StreakOn(day)},
                           {"readTimeGoal", static_cast<int>(days.goal)},
                           {"readTime", time}});
    }
    return history;
}
