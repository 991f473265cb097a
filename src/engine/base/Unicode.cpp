/*
 * Classifies characters with ICU and changes or cuts UTF-8 text. Filter and Trim walk the text
 * through one helper, which decodes a character at a time and reports its byte range, so they cut
 * between characters and copy the original bytes. The case functions turn the whole text into an
 * ICU string and back instead.
 */
#include "base/Unicode.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "base/IcuText.h"

namespace {

// Calls `visit` with each character, where it begins and where it ends.
template <class Visit>
void VisitCharacters(std::string_view text, const Visit& visit) {
    const auto length = static_cast<std::int32_t>(text.size());
    for (std::int32_t end = 0; end < length;) {
        const std::int32_t start = end;
        UChar32 character = 0;
        // The macro moves `end` past the character, which is what advances the loop. Ill-formed
        // bytes arrive as U+FFFD.
        U8_NEXT_OR_FFFD(text.data(), end, length, character);
        visit(static_cast<char32_t>(character), static_cast<std::size_t>(start),
              static_cast<std::size_t>(end));
    }
}

}  // namespace

bool Unicode::IsLetter(char32_t character) { return u_isalpha(static_cast<UChar32>(character)); }
bool Unicode::IsDigit(char32_t character) { return u_isdigit(static_cast<UChar32>(character)); }
bool Unicode::IsNumber(char32_t character) {
    return U_GET_GC_MASK(static_cast<UChar32>(character)) & U_GC_N_MASK;
}
bool Unicode::IsSpace(char32_t character) { return u_isUWhiteSpace(static_cast<UChar32>(character)); }

std::string Unicode::ToLower(std::string_view text) {
    // The root locale keeps the result the same for every user. Under Turkish rules "I" would
    // become a dotless "ı".
    return IcuText::Encode(IcuText::Decode(text).toLower(icu::Locale::getRoot()));
}
std::string Unicode::ToUpper(std::string_view text) {
    return IcuText::Encode(IcuText::Decode(text).toUpper(icu::Locale::getRoot()));
}

std::string Unicode::Filter(std::string_view text, bool (*isKept)(char32_t)) {
    std::string kept;
    VisitCharacters(text, [&](char32_t character, std::size_t start, std::size_t end) {
        if (isKept(character)) kept.append(text, start, end - start);
    });
    return kept;
}

std::string Unicode::Trim(std::string_view text) {
    // These starting values make a text of nothing but spaces come out empty, since `last` stays
    // below `first`. For " a b " they end as 1 and 4, which keeps three bytes.
    std::size_t first = text.size();
    std::size_t last = 0;
    VisitCharacters(text, [&](char32_t character, std::size_t start, std::size_t end) {
        if (IsSpace(character)) return;
        first = std::min(first, start);
        last = end;
    });
    return std::string(text.substr(first, last > first ? last - first : 0));
}
