#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text, with "." as the decimal point whatever the locale.
namespace Numbers {

std::string ToText(std::int64_t number);
std::string ToText(double number);
std::string ToText(float number);    // the shortest that reads back the same: 0.1
std::string ToTenths(float number);  // "4.0"

// The whole text must be a number; blanks around it are allowed.
std::optional<std::int64_t> ParseInteger(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);
std::optional<float> ParseFinite(std::string_view text);  // neither endless nor "not a number"

float FiniteOrZero(float number);

// Halves to the even neighbour.
int Round(float number);

// What doesn't fit becomes the largest or smallest number.
int Add(int a, int b);

}  // namespace Numbers
