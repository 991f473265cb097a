#pragma once

#include "base/DateTime.h"
#include "data_model/DatabaseItem.h"

namespace Model {

// One day of a child's reading.
struct ReadingHistory : DatabaseItem {
    DateTime day;
    int streak = 0;        // days in a row up to this one
    int readTimeGoal = 0;  // seconds
    float readTime = 0;    // seconds
    Text userId;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("day", day)("streak", streak)("readTimeGoal", readTimeGoal)("readTime", readTime);
        f("userId", userId);
    }
};

}  // namespace Model
