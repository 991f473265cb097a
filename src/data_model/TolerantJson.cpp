/*
 * Reads flags and dates leniently from the raw JSON text of a member.
 */
#include "data_model/TolerantJson.h"

#include "base/Unicode.h"

bool BooleanJsonConverter(const JsonText& json) {
    const bool isText = json.text.starts_with('"');
    // A quoted value is unquoted first, a bare one is used as it stands: both "Yes" in quotes and
    // a plain 1 end as true.
    const std::string word =
        Unicode::ToLower(Unicode::Trim(isText ? Json::Read<std::string>(json.text) : json.text));
    for (const char* yes : {"true", "1", "yes", "y"}) {
        if (word == yes) return true;
    }
    for (const char* no : {"false", "0", "no", "n"}) {
        if (word == no) return false;
    }
    return Json::Read<bool>(json.text);
}

std::optional<DateTime> DateTimeJsonConverter(const JsonText& json) {
    try {
        return Json::Read<std::optional<DateTime>>(json.text);
    } catch (const FormatError&) {
        // Only a format error becomes an absent date; other exceptions pass through.
        return {};
    }
}
