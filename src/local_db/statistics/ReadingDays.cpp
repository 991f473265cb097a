#include "local_db/statistics/ReadingDays.h"

#include <algorithm>
#include <limits>
#include <map>

#include "base/Numbers.h"
#include "local_db/statistics/Days.h"

namespace {

using Times = std::map<int, float>;  // seconds by day, counted from the statistic's

// Goes once through all days that are known to count: the server's streak, and those of `times`.
void CountStreaks(Model::UserStatistic& statistic, const Times& times, float goal, int today) {
    std::map<int, int> runs;  // the first day of each, and its length
    if (const int length = statistic.currentStreak; length > 0) {
        const int end = statistic.todayReadTime >= goal ? 1 : 0;  // the day after
        runs[end - length] = length;
    }
    for (const auto& [day, time] : times) {
        const float counted = day == 0 ? statistic.todayReadTime : 0;
        if (day <= today && counted + time >= goal) runs.try_emplace(day, 1);
    }
    int streak = 0;
    int next = std::numeric_limits<int>::min();  // the day that would continue it
    for (const auto& [first, length] : runs) {
        const int end = first + length;
        if (end <= next) continue;
        streak = first > next ? length : Numbers::Add(streak, end - next);
        next = end;
        statistic.longesStreak = std::max(statistic.longesStreak, streak);
    }
    statistic.currentStreak = next >= today ? streak : 0;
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
                                        float goal, const DateTime& now) {
    const int today = Days::Between(statistic.date, now);
    const int monday = Days::Between(statistic.date, Days::StartOfWeek(now));
    const auto isThisWeek = [&](int day) { return day >= monday && day < monday + 7; };
    Times times;
    for (const auto& reading : readings)
        times[Days::Between(statistic.date, reading->startedAt)] += reading->duration;

    Model::UserStatistic merged = statistic;
    CountStreaks(merged, times, goal, today);
    if (today > 0) merged.todayReadTime = 0;
    if (!isThisWeek(0)) merged.thisWeekReadTime = 0;
    for (const auto& [day, time] : times) {
        if (day == today) merged.todayReadTime += time;
        if (isThisWeek(day)) merged.thisWeekReadTime += time;
        merged.totalReadTime += time;
    }
    return merged;
}
