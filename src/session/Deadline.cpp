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
    const Deadline nearest = std::ranges::min(deadlines, {}, &Deadline::daysLeft);
    if (nearest.daysLeft >= 0) return nearest;
    // An assignment's message ends up to a day after its record, so 0 days may belong to the same one.
    std::erase_if(deadlines, [](const Deadline& each) { return each.daysLeft <= 0; });
    return deadlines.empty() ? nearest : std::ranges::min(deadlines, {}, &Deadline::daysLeft);
}

std::string Deadline::GetDaysText() const { return Wording::Fill("days_left", {std::to_string(daysLeft)}); }

std::string Deadline::GetDateText() const { return Wording::Date("date_deadline", {date.ticks}); }
