/*
 * Converts between moments and ISO 8601 texts and keeps a clock that can be set. Now adds the
 * shared offset to the system's time, and Today and TodayFor build on it. Days, hours and months
 * are cut out of the text itself, so they stay on the writer's clock.
 */
#include "store/Time.h"

#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>

namespace {

std::int64_t offset = 0;  // from the system's clock

}  // namespace

std::int64_t Time::Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + offset;
}

// Now() contains the old offset, so only the difference is added: with the clock at 5500, setting
// 7000 adds 1500.
void Time::SetNow(std::int64_t moment) { offset += moment - Now(); }

std::string Time::Today() {
    const std::time_t seconds = Now() / second;
    std::tm parts{};
    localtime_r(&seconds, &parts);
    // timegm takes the local parts as if they were UTC, so that ToText prints the local day.
    return DayOf(ToText(timegm(&parts) * second));
}

std::string Time::TodayFor(const std::string& text) {
    constexpr std::size_t withoutZone = 19;
    if (text.find_first_of("Z+-", withoutZone) == std::string::npos) return Today();
    const auto written = Parse(text.substr(0, withoutZone)), moment = Parse(text);
    if (!written || !moment) return Today();
    // The time as written minus the real moment is the writer's zone: 23:30+02:00 is 21:30 UTC, so
    // two hours are added to Now. The moment loses its fraction because written has none.
    return DayOf(ToText(Now() + (*written - *moment / second * second)));
}

std::string Time::ToText(std::int64_t moment) {
    const std::time_t seconds = moment / second;
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &parts);
    return text;
}

std::optional<std::int64_t> Time::Parse(const std::string& text) {
    std::tm parts{};
    const char* rest = strptime(text.c_str(), "%Y-%m-%d", &parts);
    if (!rest) return {};
    if (*rest == 'T') rest = strptime(rest, "T%H:%M:%S", &parts);
    if (!rest) return {};
    const auto fraction = static_cast<std::int64_t>(*rest == '.' ? std::atof(rest) * second : 0);
    if (*rest == '.') rest += 1 + std::strspn(rest + 1, "0123456789");
    int hours = 0, minutes = 0, length = 0;
    if (*rest == 'Z') {
        ++rest;
    } else if (std::sscanf(rest, "%3d:%2d%n", &hours, &minutes, &length) == 2) {
        // The sign is taken from the text, since "-00:30" gives 0 hours and would lose it.
        // "-05:30" gives -5 and -30, so 330 minutes are added to reach UTC.
        if (*rest == '-') minutes = -minutes;
        rest += length;
    }
    // Anything left over makes the text invalid. A text without a zone gets here with 0 hours and
    // counts as UTC.
    if (*rest) return {};
    return (timegm(&parts) - (hours * 60 + minutes) * 60) * second + fraction;
}

std::string Time::DayOf(const std::string& text) { return text.substr(0, 10); }

std::string Time::DaysLater(const std::string& from, int days) {
    return DayOf(ToText(Parse(from).value_or(0) + days * day));
}

int Time::HourOf(const std::string& text) { return text.size() > 11 ? std::atoi(text.c_str() + 11) : 0; }

std::string Time::MonthOf(const std::string& text) { return text.substr(0, 7); }

int Time::WeekdayOf(const std::string& text) {
    constexpr int thursday = 3;  // the first day of 1970
    // 1970-01-05 is day 4, and (4 + 3) % 7 is 0, a Monday.
    return static_cast<int>((Parse(DayOf(text)).value_or(0) / day + thursday) % 7);
}
