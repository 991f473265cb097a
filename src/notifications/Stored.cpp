/*
 * Writes times as text of twenty characters and reads that text back.
 */
#include "notifications/Stored.h"

#include <cstdio>

std::string Stored::FormatTime(const DateTime& time) {
    const auto parts = time.GetParts();
    char text[80];
    std::snprintf(text, sizeof text, "%04d.%02d.%02d. %02d:%02d:%02d", parts.year, parts.month, parts.day,
                  parts.hour, parts.minute, parts.second);
    return text;
}

std::optional<DateTime> Stored::ParseTime(std::string text) {
    if (text.size() != 20 || text[4] != '.' || text[7] != '.' || text[10] != '.') return {};
    // "2026.03.05. 18:30:00" is parsed as "2026-03-05 18:30:00": two dots become dashes and the
    // third goes.
    text[4] = text[7] = '-';
    return DateTime::Parse(text.erase(10, 1));
}
