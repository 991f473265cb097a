#include "local_db/statistics/ReadingDays.h"

#include <algorithm>
#include <map>

#include "local_db/statistics/Days.h"

namespace {

void BreakStreak(Model::UserStatistic& statistic) {
    statistic.lastMonthStreak = statistic.currentStreak;
    statistic.longesStreak = std::max(statistic.longesStreak, statistic.currentStreak);
    statistic.currentStreak = 0;
}

// After two days without reading, further ones change nothing.
void SkipDays(Model::UserStatistic& statistic, int count) {
    for (int i = 0; i < std::min(count, 2); ++i) BreakStreak(statistic);
}

}  // namespace

ReadingDays::Readings ReadingDays::SelectUncounted(const Model::UserStatistic& statistic, Readings unsent,
                                                   const Readings& queued) {
    auto firstTaken = unsent.begin();
    for (const auto& reading : queued) {
        if (firstTaken != unsent.end() && *firstTaken == reading) ++firstTaken;
    }
    const DateTime madeAt = Days::ToLocal(statistic.date);
    const auto isCounted = [&](const auto& reading) { return Days::ToLocal(reading->startedAt) <= madeAt; };
    unsent.erase(std::remove_if(firstTaken, unsent.end(), isCounted), unsent.end());
    return unsent;
}

Model::UserStatistic ReadingDays::Merge(const Model::UserStatistic& statistic, const Readings& readings,
                                        const DateTime& now) {
    Model::UserStatistic merged = statistic;
    const DateTime start = Days::ToLocal(statistic.date);
    const int today = Days::Between(start, now);
    std::map<int, float> times;  // by day after that of the statistic
    const DateTime thisWeek = Days::StartOfWeek(now);
    const int monday = Days::Between(start, thisWeek);
    float timeOfWeek = 0;
    for (const auto& reading : readings) {
        const int day = Days::Between(start, reading->startedAt);
        times[day] += reading->duration;
        if (day >= monday && day < monday + 7) timeOfWeek += reading->duration;
        merged.totalReadTime += reading->duration;
    }
    const bool isDated = statistic.date.ticks != 0;
    if (times.empty() && (today <= 0 || !isDated)) return merged;

    if (today != 0) merged.todayReadTime = 0;
    if (Days::StartOfWeek(start) != thisWeek) merged.thisWeekReadTime = 0;
    if (times.empty()) return merged;  // the streak may have grown on another device
    if (times.contains(today)) merged.todayReadTime += times[today];
    merged.thisWeekReadTime += timeOfWeek;

    const bool hasReachedToday = statistic.todayReadTime < streakTime && merged.todayReadTime >= streakTime;
    if (today == 0 && hasReachedToday) ++merged.currentStreak;
    int last = 0;
    for (const auto& [day, time] : times) {
        if (day < 1 || day > today) continue;
        SkipDays(merged, day - last - 1);
        last = day;
        if (time >= streakTime) {
            ++merged.currentStreak;
        } else if (day < today) {
            BreakStreak(merged);
        }
    }
    SkipDays(merged, today - last - 1);
    merged.longesStreak = std::max(merged.longesStreak, merged.currentStreak);
    return merged;
}

int ReadingDays::GetStreak(const Readings& readings, const std::string& userId, float goal, int serverStreak,
                           const DateTime& now) {
    std::optional<DateTime> start;
    std::optional<DateTime> lastDay;
    for (const auto& reading : readings) {
        const DateTime day = Days::Of(reading->startedAt);
        const bool goesOn = lastDay && day.AddDays(-1) == *lastDay;
        lastDay = day;
        if (!goesOn) start.reset();
        const bool counts = reading->userId == userId && reading->duration >= goal;
        if (counts && (!start || day < *start)) start = day;
    }
    return std::max(serverStreak, start ? Days::Between(*start, now) : 0);
}
