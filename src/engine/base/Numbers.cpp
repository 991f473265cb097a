/*
 * Builds all conversions on `std::to_chars` and `std::from_chars`, which ignore the locale, and
 * keeps conversions and sums of `int` within its range.
 */
#include "base/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "base/Words.h"

namespace {

template <class T>
std::string Print(T number) {
    // Long enough, since fixed form is kept for sizes from 1e-5 to below 1e15: 1e300 prints as
    // 1e+300 and not as 301 digits.
    char buffer[64];
    // By itself, the shortest form of 100000 would be 1e+05.
    const bool isPlain = number == 0 || (std::abs(number) >= T(1e-5) && std::abs(number) < T(1e15));
    const auto form = isPlain ? std::chars_format::fixed : std::chars_format::general;
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number, form).ptr};
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = TrimBlanks(text);
    // `std::from_chars` takes a minus sign but no plus sign.
    if (text.starts_with('+')) text.remove_prefix(1);
    T number{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    // "12px" stops at the "p" and is refused, as is a number too large for `T`.
    if (result.ec != std::errc() || result.ptr != end) return {};
    return number;
}

}  // namespace

std::string Numbers::ToText(std::int64_t number) { return std::to_string(number); }
std::string Numbers::ToText(double number) { return Print(number); }
std::string Numbers::ToText(float number) { return Print(number); }

std::string Numbers::ToTenths(float number) {
    char buffer[64];
    // The largest float has 39 digits before the point, so it fits too.
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed, 1).ptr};
}

std::optional<std::int64_t> Numbers::ParseInteger(std::string_view text) { return Parse<std::int64_t>(text); }
std::optional<double> Numbers::ParseNumber(std::string_view text) { return Parse<double>(text); }

std::optional<float> Numbers::ParseFinite(std::string_view text) {
    const auto number = Parse<float>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

int Numbers::Round(float number) {
    constexpr float most = 2147483520;  // the largest float below the largest int
    // Clamping comes before the cast, which is undefined for what an `int` can't hold. 2.5 gives 2
    // and 3.5 gives 4.
    return std::isnan(number) ? 0 : static_cast<int>(std::nearbyint(std::clamp(number, -most, most)));
}

float Numbers::FiniteOrZero(float number) { return std::isfinite(number) ? number : 0; }

int Numbers::Add(int a, int b) {
    using Limits = std::numeric_limits<int>;
    // The sum of two ints can't overflow in 64 bits.
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{a} + b, Limits::min(), Limits::max()));
}
