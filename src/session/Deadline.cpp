#include "session/Deadline.h"

#include <cmath>

#include "base/Clock.h"
#include "screens/framework/queries/QueryConstants.h"

namespace {

constexpr double secondsADay = 24 * 60 * 60;

int CountDaysUntil(const DateTime& date) {
    return static_cast<int>(std::ceil(static_cast<float>(date.SecondsSince(Clock::GetNow()) / secondsADay)));
}

}  // namespace

Deadline::Deadline(const DateTime& dueAt) : date(dueAt), daysLeft(CountDaysUntil(dueAt)) {}

std::string Deadline::GetDateText() const { return Query::GetShortDate(date); }
