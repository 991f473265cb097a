#include "base/Numbers.h"

#include <charconv>
#include <cmath>

namespace {

std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

template <class T>
std::string Print(T number) {
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    T number{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    if (result.ec != std::errc() || result.ptr != end) return {};
    return number;
}

}  // namespace

std::string Numbers::ToText(std::int64_t number) { return Print(number); }
std::string Numbers::ToText(double number) { return Print(number); }
std::string Numbers::ToText(float number) { return Print(number); }

std::optional<std::int64_t> Numbers::ParseInteger(std::string_view text) { return Parse<std::int64_t>(text); }
std::optional<double> Numbers::ParseNumber(std::string_view text) { return Parse<double>(text); }

int Numbers::Round(float number) {
    constexpr float most = 2147483520;  // the largest float below the largest int
    return std::isnan(number) ? 0 : static_cast<int>(std::nearbyint(std::clamp(number, -most, most)));
}
