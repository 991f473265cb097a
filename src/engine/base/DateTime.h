#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/FieldType.h"

// A moment in steps of 100 nanoseconds since the start of the year 1, with what is known of its zone.
struct DateTime {
    enum class Zone { None, Utc, Local };

    static constexpr std::int64_t ticksPerSecond = 10'000'000;

    std::int64_t ticks = 0;
    Zone zone = Zone::None;

    static DateTime FromDate(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                             Zone zone = Zone::None);
    // ISO 8601 with fractions and offset, or dd/MM/yyyy HH:mm:ss. With an offset it becomes local time.
    static std::optional<DateTime> Parse(std::string_view text);

    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
        int fraction = 0;  // ticks
        int weekday = 1;   // 0 is Sunday
    };
    Parts GetParts() const;
    DateTime GetDate() const;  // the same day at midnight

    // A date of no known zone counts as one in the other zone.
    DateTime ToLocal() const;
    DateTime ToUtc() const;

    std::string ToIso() const;       // "2024-05-01T10:20:30.125+03:00", "...Z"
    std::string ToBritish() const;   // "01/05/2024 10:20:30"
    std::string ToSortable() const;  // "2024-05-01 10:20:30Z"

    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(int days) const;
    double SecondsSince(const DateTime& earlier) const;

    // Compare the clock fields, as they stand.
    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }
};

template <>
struct ValueForm<DateTime> {
    static constexpr const char* name = "date";
    static Value ToValue(const DateTime& date);
    static bool FromValue(const Value& value, DateTime& date);
};
