/*
 * Converts between UTF-8 and UTF-16 with ICU, in one pass over a buffer sized for the longest
 * possible result and then cut to the real length.
 */
#include "base/Utf16.h"

#include <unicode/ustring.h>

namespace {

constexpr UChar32 replacement = 0xFFFD;

}  // namespace

std::u16string ToUtf16(std::string_view text) {
    // No byte of UTF-8 makes more than one unit: four bytes make two.
    std::u16string units(text.size(), u'\0');
    std::int32_t length = 0;
    UErrorCode status = U_ZERO_ERROR;
    u_strFromUTF8WithSub(units.data(), static_cast<std::int32_t>(units.size()), &length, text.data(),
                         static_cast<std::int32_t>(text.size()), replacement, nullptr, &status);
    units.resize(static_cast<std::size_t>(length));
    return units;
}

std::string ToUtf8(std::u16string_view units) {
    // A single unit takes at most three bytes, and a surrogate pair takes four for its two units.
    std::string text(units.size() * 3, '\0');
    std::int32_t length = 0;
    UErrorCode status = U_ZERO_ERROR;
    u_strToUTF8WithSub(text.data(), static_cast<std::int32_t>(text.size()), &length, units.data(),
                       static_cast<std::int32_t>(units.size()), replacement, nullptr, &status);
    text.resize(static_cast<std::size_t>(length));
    return text;
}
