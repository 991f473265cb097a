#include "session/Deadline.h"

#include <cmath>

#include "base/Clock.h"
#include "screens/framework/translation/Wording.h"

namespace {

constexpr double secondsADay = 24 * 60 * 60;

int CountDaysUntil(const DateTime& date) {
    return static_cast<int>(std::ceil(static_cast<float>(date.SecondsSince(Clock::GetNow()) / secondsADay)));
}

}  // namespace

Deadline::Deadline(const DateTime& dueAt) : date(dueAt), daysLeft(CountDaysUntil(dueAt)) {}

std::string Deadline::GetDaysText() const { return Wording::Fill("days_left", {std::to_string(daysLeft)}); }

std::string Deadline::GetDateText() const { return Wording::Date("date_deadline", {date.ticks}); }
