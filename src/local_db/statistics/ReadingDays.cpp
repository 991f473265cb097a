/*
 * Counts a child's reading days, times and streaks by adding readings to older server numbers and
 * comparing the result with the latest ones. Days become whole numbers, so that runs of days can
 * be joined by plain arithmetic. Count collects known streaks and newly reached days as runs, and
 * CountStreaks relies on the map giving them in order of their first day.
 */
#include "local_db/statistics/ReadingDays.h"

#include <algorithm>
#include <limits>

#include "base/Numbers.h"
#include "local_db/statistics/Days.h"

namespace {

int GetDay(const DateTime& date) { return Days::Between({}, date); }
DateTime GetDate(int day) { return DateTime().AddDays(day); }

struct Run {
    int length = 0;  // days
    bool isNew = false;
};
using Runs = std::map<int, Run>;  // by their first day

void AddStreak(Runs& runs, const Model::UserStatistic& known, const ReadingDays::GetGoalOn& getGoalOn) {
    if (known.currentStreak <= 0) return;
    const int day = GetDay(known.date);
    // A streak of 3 known on day 100 covers days 98 to 100 if that day's goal is met, and 97 to 99
    // if not.
    const int end = known.todayReadTime >= getGoalOn(GetDate(day)) ? day + 1 : day;  // the day after
    Run& run = runs[end - known.currentStreak];
    run.length = std::max(run.length, known.currentStreak);
}

// Goes once through all days that are known to count.
void CountStreaks(ReadingDays& days, const Runs& runs, int today) {
    int streak = 0;
    int next = std::numeric_limits<int>::min();  // the day that would continue it
    for (const auto& [first, run] : runs) {
        const int end = first + run.length;
        if (end <= next) continue;
        // Just the days past the previous end are added, so overlapping runs don't count twice:
        // after days 97 to 99, a run of day 100 makes 3 + 1 = 4.
        streak = first > next ? run.length : Numbers::Add(streak, end - next);
        next = end;
        days.sum.longesStreak = std::max(days.sum.longesStreak, streak);
        if (run.isNew) days.reached.push_back({GetDate(first), streak});
    }
    // A streak up to yesterday still stands, as today can yet continue it.
    days.sum.currentStreak = next >= today ? streak : 0;
}

}  // namespace

Model::UserStatistic ReadingDays::MoveTo(const DateTime& now, Model::UserStatistic statistic) {
    const int weeks = Days::Between(Days::StartOfWeek(statistic.date), Days::StartOfWeek(now)) / 7;
    if (GetDay(statistic.date) < GetDay(now)) statistic.todayReadTime = 0;
    if (weeks <= 0) return statistic;
    statistic.thisWeekReadTime = 0;
    statistic.lastWeekTokenCount = weeks == 1 ? statistic.thisWeekTokenCount : 0;
    statistic.thisWeekTokenCount = 0;
    return statistic;
}

ReadingDays ReadingDays::Count(const Known& known, const Readings& readings, const GetGoalOn& getGoalOn,
                               const DateTime& now) {
    const auto& [counted, latest] = known;
    std::map<int, float> times;
    for (const auto& reading : readings) times[GetDay(reading->startedAt.GetDay())] += reading->duration;

    ReadingDays days{.sum = MoveTo(now, counted)};
    Runs runs;
    AddStreak(runs, counted, getGoalOn);
    AddStreak(runs, latest, getGoalOn);
    const int today = GetDay(now);
    const int monday = GetDay(Days::StartOfWeek(now));
    for (const auto& [day, time] : times) {
        const float goal = getGoalOn(GetDate(day));
        const float before = day == GetDay(counted.date) ? counted.todayReadTime : 0;
        days.times[GetDate(day)] = before + time;
        // With a goal of 600 seconds, 400 known and 300 added ones reach it. try_emplace leaves a
        // known streak that starts on this day as it is, so the day isn't reported as reached
        // again.
        if (day <= today && before < goal && before + time >= goal) runs.try_emplace(day, Run{1, true});
        if (day == today) days.sum.todayReadTime += time;
        if (day >= monday && day < monday + 7) days.sum.thisWeekReadTime += time;
        days.sum.totalReadTime += time;
    }
    CountStreaks(days, runs, today);

    // Each may lack what the other has, and they only grow.
    const auto present = MoveTo(now, latest);
    for (const auto time : {&Model::UserStatistic::todayReadTime, &Model::UserStatistic::thisWeekReadTime,
                            &Model::UserStatistic::totalReadTime}) {
        // If 100 counted seconds and a reading of 50 give 150, and the latest numbers already hold
        // that reading, both sides say 150; adding them up would count it twice.
        days.sum.*time = std::max(days.sum.*time, present.*time);
    }
    days.sum.longesStreak = std::max(days.sum.longesStreak, present.longesStreak);
    if (days.sum.todayReadTime > 0) days.times[GetDate(today)] = days.sum.todayReadTime;
    return days;
}
