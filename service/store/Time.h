#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Moments are milliseconds since 1970, texts ISO 8601.
namespace Time {

std::int64_t Now();
void SetNow(std::int64_t moment);  // the clock runs on from there
std::string Today();               // on this machine's clock

std::string ToText(std::int64_t moment);
std::optional<std::int64_t> Parse(const std::string& text);

// The day on the clock of whoever wrote the text, as "2026-12-24".
std::string DayOf(const std::string& text);
std::string DaysLater(const std::string& day, int days);

}  // namespace Time
