#pragma once

#include "base/DateTime.h"
#include "data_model/DatabaseItem.h"

namespace Model {

// A book that a teacher gave a child to read.
struct AssignedBook {
    Text bookId;
    Text userId;
    Text teacherId;
    bool isCompletedUntilExpire = false;
    std::optional<DateTime> expiresAt;
    std::optional<DateTime> createdAt;

    void Describe(Fields& f) {
        f("bookId", bookId)("userId", userId)("teacherId", teacherId);
        f("isCompletedUntilExpire", isCompletedUntilExpire)("expiresAt", expiresAt);
        f("createdAt", createdAt);
    }
};

}  // namespace Model
