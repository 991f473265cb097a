#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"

// When an assignment is due, and how urgent that is at this moment.
struct Deadline {
    DateTime date;  // compared with the local clock as it stands, whatever its zone
    int daysLeft;   // a day that has begun counts: 0.2 days give 1, 1.5 days past give -1

    explicit Deadline(const DateTime& dueAt);

    // Of at least one. A deadline that has passed gives way to that of a later assignment.
    static Deadline FindNearest(std::vector<Deadline> deadlines);

    bool IsDistant() const { return daysLeft > 4; }
    bool IsNear() const { return !IsDistant() && !IsLate(); }
    bool IsLate() const { return daysLeft < 2; }

    std::string GetDaysText() const;  // "3d"
    std::string GetDateText() const;  // "Mar. 05."

    // For any model with the three flags.
    void SetUrgency(auto& model) const {
        model.deadlineDistant = IsDistant();
        model.deadlineNear = IsNear();
        model.deadlineLate = IsLate();
    }
};
