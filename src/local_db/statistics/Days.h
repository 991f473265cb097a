#pragma once

#include "base/DateTime.h"

// Calendar days and weeks as a reader on this device sees them. Weeks begin on Monday.
namespace Days {

// Dates without a zone are local ones.
inline DateTime ToLocal(const DateTime& time) {
    return time.zone == DateTime::Zone::Utc ? time.ToLocal() : time;
}

inline DateTime Of(const DateTime& time) { return ToLocal(time).GetDate(); }

inline DateTime StartOfWeek(const DateTime& time) {
    const DateTime day = Of(time);
    return day.AddDays(-(day.GetParts().weekday + 6) % 7);
}

inline int Between(const DateTime& from, const DateTime& to) {
    constexpr std::int64_t day = 24 * 3600 * DateTime::ticksPerSecond;
    return static_cast<int>((Of(to).ticks - Of(from).ticks) / day);
}

}  // namespace Days
