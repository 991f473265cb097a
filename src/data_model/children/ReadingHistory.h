#pragma once

#include "base/DateTime.h"
#include "data_model/DatabaseItem.h"

namespace Model {

// One day of a child's reading.
struct ReadingHistory : DatabaseItem {
    std::string day;       // as the server writes it
    int streak = 0;        // days in a row up to this one
    int readTimeGoal = 0;  // seconds
    float readTime = 0;    // seconds
    Text userId;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("day", day)("streak", streak)("readTimeGoal", readTimeGoal)("readTime", readTime);
        f("userId", userId);
    }

    // The date as written: no zone moves it to the day before or after.
    DateTime GetDay() const { return DateTime::Parse(day.substr(0, 10)).value_or(DateTime()); }
};

}  // namespace Model
