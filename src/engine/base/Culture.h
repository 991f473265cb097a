#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/DateTime.h"

// How the app's culture sorts texts and writes dates.
namespace Culture {

void Set(std::string_view name);  // "en-GB", with which the program starts

// Below, equal to or above 0, as `a` comes before, with or after `b`.
int Compare(std::string_view a, std::string_view b);
// Keys that compare byte by byte as their texts do: for sorting long lists.
std::string GetSortKey(std::string_view text);

// The clock fields by a pattern: "dd MMMM yyyy" gives "05 March 2024".
std::string FormatDate(const DateTime& date, std::string_view pattern);
std::string FormatShortDate(const DateTime& date);
std::string GetDayName(int weekday);  // 0 is Sunday
int GetFirstWeekday();

std::string GetSystemLanguage();               // its English name
std::optional<std::string> GetSystemRegion();  // "GB"

}  // namespace Culture
