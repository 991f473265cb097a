/*
 * Takes message links apart by plain text search and gives an empty string or no value for what
 * doesn't fit.
 */
#include "notifications/NotificationLink.h"

#include <chrono>

#include "base/Numbers.h"
#include "base/Unicode.h"
#include "base/Words.h"

std::string NotificationLink::GetId(std::string_view link, std::string_view scheme) {
    if (!link.starts_with(scheme)) return {};
    const std::string_view rest = TrimBlanks(link.substr(scheme.size()));
    return std::string(rest.substr(0, rest.find('?')));
}

std::optional<DateTime> NotificationLink::GetExpiry(std::string_view link) {
    constexpr std::string_view key = "exp=";
    const auto start = link.find(key);
    if (start == std::string_view::npos) return {};
    link.remove_prefix(start + key.size());
    const auto parts = SplitList(link.substr(0, link.find(key)), '-');
    if (parts.size() < 3) return {};

    const auto read = [](std::string_view text, int most) {
        const auto number = Numbers::ParseInteger(text).value_or(0);
        return number >= 1 && number <= most ? static_cast<int>(number) : 0;
    };
    // Only two characters of the day are read, so that text after it does no harm. Unreadable or
    // out-of-range parts become 0.
    const int year = read(parts[0], 9999), month = read(parts[1], 12), day = read(parts[2].substr(0, 2), 31);
    // Year 0 is valid for std::chrono and needs its own test; ok() refuses month 0, day 0 and 30
    // February.
    if (year == 0 || !(std::chrono::year(year) / month / day).ok()) return {};
    return DateTime::FromDate(year, month, day, 23, 59, 59);
}

std::optional<std::int64_t> NotificationLink::GetStreakDays(std::string_view link) {
    const std::string lower = Unicode::ToLower(link);
    if (!lower.starts_with(streakBadge)) return {};
    return Numbers::ParseInteger(lower.substr(streakBadge.size()));
}
