#pragma once

#include "store/Store.h"
#include "store/Time.h"

// How long a child read on each day, against the goal it had then. Days are those on the clock of the device
// that reported them, as "2026-12-24".
class ReadingDays {
public:
    ReadingDays(Store& store, int child);

    // The child's day, on the clock of its latest reading.
    std::string Today() const { return Time::TodayFor(mLatestStart); }

    const std::map<std::string, float>& GetTimes() const { return mTimes; }  // seconds
    float TimeOn(const std::string& day) const;
    int GoalOn(const std::string& day) const;
    bool Counts(const std::string& day) const { return TimeOn(day) >= GoalOn(day); }

    // Days in a row that count, next to this one.
    int CountBefore(const std::string& day) const { return CountFrom(day, -1); }
    int CountAfter(const std::string& day) const { return CountFrom(day, 1); }
    int StreakOn(const std::string& day) const { return Counts(day) ? CountBefore(day) + 1 : 0; }

private:
    int CountFrom(const std::string& day, int step) const;

    std::map<std::string, float> mTimes;
    std::map<std::string, int> mEarlierGoals;  // by the day on which each was replaced
    int mGoal;
    std::string mLatestStart;
};
