#pragma once

#include <string>

#include "notifications/NotificationPopupCenter.h"

namespace Query {

// When the active child should have read a book. Without a deadline the texts are empty and no flag is set.
struct AssignmentData {
    std::string id;
    bool deadlineDistant = false;
    bool deadlineNear = false;
    bool deadlineLate = false;
    std::string assignedDaysRemaining;  // "3d"
    std::string assignedDaysDeadline;   // "Mar. 05."
};

// The nearest deadline, from messages and from the book's record. A book that doesn't carry the sign gets
// no texts, and the flags of the last deadline.
AssignmentData GetAssignmentData(
    const std::string& bookId, bool hasAssignedSign,
    const NotificationPopupCenter::Notifications& messages = NotificationPopupCenter::GetAllNotifications());

}  // namespace Query
