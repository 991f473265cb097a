/*
 * Finds out a document's encoding from its beginning and converts it to UTF-8 with ICU. A
 * byte-order mark decides first, then a zero byte beside the opening "<", then the name in the XML
 * declaration. What counts as UTF-8 is returned byte for byte, with its mark if it has one.
 */
#include "base/XmlEncoding.h"

#include <unicode/ucnv.h>

#include "base/IcuText.h"
#include "base/Unicode.h"

namespace {

std::string FindEncoding(std::string_view document) {
    UErrorCode error = U_ZERO_ERROR;
    const auto length = static_cast<std::int32_t>(document.size());
    if (const char* marked = ucnv_detectUnicodeSignature(document.data(), length, nullptr, &error))
        return marked;
    // The length is given because the literal would otherwise end at its zero byte.
    if (document.starts_with(std::string_view("<\0", 2))) return "UTF-16LE";
    if (document.starts_with(std::string_view("\0<", 2))) return "UTF-16BE";

    constexpr std::string_view start = "<?xml";
    if (!document.starts_with(start)) return "UTF-8";
    // The search stays inside the declaration, so that the word "encoding" in the content isn't
    // taken for it.
    const std::string_view declaration = document.substr(0, document.find("?>"));
    const auto name = declaration.find("encoding");
    const auto quote = declaration.find_first_of("\"'", name);
    if (name == document.npos || quote == document.npos) return "UTF-8";
    // The value ends at the same kind of quote that opened it: encoding='GBK' gives "gbk".
    const auto end = declaration.find(declaration[quote], quote + 1);
    const std::string encoding = Unicode::ToLower(declaration.substr(quote + 1, end - quote - 1));
    // The declaration was read byte by byte, so a document that claims to be UTF-16 isn't.
    if (encoding.starts_with("utf")) return "UTF-8";
    // Windows writes this name for its own, larger character set.
    return encoding == "gb2312" ? "GB18030" : encoding;
}

}  // namespace

std::string DecodeXml(std::string_view document) {
    const std::string encoding = FindEncoding(document);
    if (encoding == "UTF-8") return std::string(document);
    const icu::UnicodeString units(document.data(), static_cast<std::int32_t>(document.size()),
                                   encoding.c_str());
    // ICU marks the string as bogus when it can't convert, for example from an encoding it doesn't
    // know.
    return units.isBogus() ? std::string(document) : IcuText::Encode(units);
}
