#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Moments are milliseconds since 1970, texts ISO 8601.
namespace Time {

constexpr std::int64_t second = 1000;
constexpr std::int64_t day = 24 * 60 * 60 * second;

std::int64_t Now();
void SetNow(std::int64_t moment);  // the clock runs on from there
std::string Today();               // on this machine's clock
// On the clock of whoever wrote the text; without a zone in it, that is this machine's.
std::string TodayFor(const std::string& text);

std::string ToText(std::int64_t moment);
std::optional<std::int64_t> Parse(const std::string& text);

// The day on the clock of whoever wrote the text, as "2026-12-24".
std::string DayOf(const std::string& text);
int HourOf(const std::string& text);

std::string DaysLater(const std::string& from, int days);
std::string MonthOf(const std::string& text);  // "2026-12"
int WeekdayOf(const std::string& text);        // 0 is Monday

}  // namespace Time
