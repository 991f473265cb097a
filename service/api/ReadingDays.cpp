#include "api/ReadingDays.h"

#include "store/Time.h"

namespace {

constexpr int defaultGoal = 1200;  // seconds a day

}  // namespace

ReadingDays::ReadingDays(Store& store, int child)
    : mGoal(store.User(child).value("readTimeGoal", defaultGoal)) {
    for (const Json& reading : store.Of(child, "readings")) {
        mTimes[Time::DayOf(reading["startedAt"])] += reading["duration"].get<float>();
    }
    for (const auto& [day, goal] : store.Of(child, "earlierGoals").items()) mEarlierGoals[day] = goal;
}

float ReadingDays::TimeOn(const std::string& day) const {
    const auto found = mTimes.find(day);
    return found == mTimes.end() ? 0 : found->second;
}

int ReadingDays::GoalOn(const std::string& day) const {
    const auto replaced = mEarlierGoals.upper_bound(day);
    return replaced == mEarlierGoals.end() ? mGoal : replaced->second;
}

int ReadingDays::CountFrom(const std::string& day, int step) const {
    int count = 0;
    while (Counts(Time::DaysLater(day, step * (count + 1)))) ++count;
    return count;
}
