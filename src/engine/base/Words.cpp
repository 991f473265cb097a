/*
 * Cuts text into trimmed pieces that aren't empty. The pieces are views into the caller's text,
 * which has to outlive them.
 */
#include "base/Words.h"

namespace {

constexpr std::string_view blanks = " \t\r\n";

std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        // When no separator is left, the last piece runs to the end of the text. Split at commas,
        // "a, ,b" gives "a" and "b".
        const auto end = std::min(text.find_first_of(separators), text.size());
        if (const auto part = TrimBlanks(text.substr(0, end)); !part.empty()) parts.push_back(part);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

}  // namespace

std::string_view TrimBlanks(std::string_view text) {
    const auto first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::vector<std::string_view> SplitWords(std::string_view text) { return Split(text, blanks); }
std::vector<std::string_view> SplitList(std::string_view text, char separator) {
    return Split(text, {&separator, 1});
}
