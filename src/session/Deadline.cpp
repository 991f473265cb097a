#include "session/Deadline.h"

#include <algorithm>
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

Deadline Deadline::FindNearest(std::vector<Deadline> deadlines) {
    std::ranges::stable_sort(deadlines, {}, &Deadline::daysLeft);
    Deadline nearest = deadlines.front();
    for (const Deadline& each : deadlines) {
        // A message ends up to a day after the record of its assignment, so one day more is no later one.
        if (nearest.daysLeft < 0 && each.daysLeft > nearest.daysLeft + 1) nearest = each;
    }
    return nearest;
}

std::string Deadline::GetDaysText() const { return Wording::Fill("days_left", {std::to_string(daysLeft)}); }

std::string Deadline::GetDateText() const { return Wording::Date("date_deadline", {date.ticks}); }
