#pragma once

#include "data_model/ErrorCode.h"
#include "data_model/children/ReadingHistory.h"
#include "data_model/users/User.h"

namespace ReadingHistoryEndpoint {

constexpr const char* INVALID_USER = "InvalidUser";

// A month with the day before and the day after it, so that a calendar can show how its streaks go on.
struct HistoryRange {
    HistoryRange(int targetYear, int targetMonth);

    std::string FromTimeS() const;  // "2024-02-29"
    std::string ToTimeS() const;

    DateTime fromTime;
    DateTime toTime;
};

void GetReadingHistory(const Record<Model::User>& user, int year, int month,
                       const std::function<void(Records<Model::ReadingHistory>)>& callback,
                       const ErrorMessage& errorCallback);
void SetDailyGoal(const Record<Model::User>& user, int goalInSec, const std::function<void()>& callback,
                  const ErrorMessage& errorCallback);

}  // namespace ReadingHistoryEndpoint
