/*
 * Adds up a child's reading time by day and finds the goal that held on each. The constructor
 * reads everything from the store once, so readings or goals stored later need a new object.
 */
#include "api/ReadingDays.h"

namespace {

constexpr int defaultGoal = 1200;  // seconds a day

}  // namespace

ReadingDays::ReadingDays(Store& store, int child)
    : mGoal(store.User(child).value("readTimeGoal", defaultGoal)) {
    std::int64_t latest = 0;
    for (const Json& reading : store.Of(child, "readings")) {
        const std::string start = reading["startedAt"];
        mTimes[Time::DayOf(start)] += reading["duration"].get<float>();
        const std::int64_t moment = Time::Parse(start).value_or(0);
        if (moment >= latest) mLatestStart = start;
        latest = std::max(latest, moment);
    }
    for (const auto& [day, goal] : store.Of(child, "earlierGoals").items()) mEarlierGoals[day] = goal;
}

float ReadingDays::TimeOn(const std::string& day) const {
    const auto found = mTimes.find(day);
    return found == mTimes.end() ? 0 : found->second;
}

int ReadingDays::GoalOn(const std::string& day) const {
    // An entry holds the goal up to the day before its key. With 1200 replaced by 900 on
    // "2026-12-10", the 9th finds that entry and gives 1200; the 10th finds none and gives the
    // present 900.
    const auto replaced = mEarlierGoals.upper_bound(day);
    return replaced == mEarlierGoals.end() ? mGoal : replaced->second;
}

// Starts next to the day, which isn't counted itself. The walk ends because a day without readings
// has 0 seconds, less than a goal above 0, which SetGoal insists on.
int ReadingDays::CountFrom(const std::string& day, int step) const {
    int count = 0;
    while (Counts(Time::DaysLater(day, step * (count + 1)))) ++count;
    return count;
}
