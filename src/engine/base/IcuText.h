#pragma once

#include <unicode/unistr.h>

#include <string>
#include <string_view>

// Texts on their way to and from the Unicode library.
namespace IcuText {

inline icu::UnicodeString Decode(std::string_view text) {
    return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

inline std::string Encode(const icu::UnicodeString& units) {
    std::string text;
    return units.toUTF8String(text);
}

}  // namespace IcuText
