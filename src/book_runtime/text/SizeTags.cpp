/*
 * Reads the value of a markup tag, which is what follows the last equals sign before the closing
 * bracket, and strips size tags.
 */
#include "book_runtime/text/SizeTags.h"

#include "base/Regex.h"

std::string GetTagValue(std::string_view text, std::string_view tag) {
    const auto start = text.find("<" + std::string(tag));
    if (start == text.npos) return "";
    const auto end = text.find('>', start);
    if (end == text.npos) return "";
    const std::string_view content = text.substr(start, end - start);
    const auto equals = content.rfind('=');
    return equals == content.npos ? "" : std::string(content.substr(equals + 1));
}

std::string RemoveSizeTags(const std::string& text) {
    // Matches opening and closing tags alike, so "<size=60>Hi</size>" becomes "Hi".
    static const Regex tags("<(size|/size)[^>]*>");
    return text.find("<size") == text.npos ? text : tags.Replace(text, "");
}
