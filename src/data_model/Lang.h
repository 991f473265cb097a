#pragma once

#include <string_view>

#include "base/FieldType.h"

namespace Translations {

// The language of content and texts. Files and requests hold its name.
enum class Lang { en = 0, cn = 5 };

// What every lookup falls back to.
constexpr Lang defaultLanguage = Lang::cn;

constexpr std::string_view GetName(Lang language) { return language == Lang::en ? "en" : "cn"; }

}  // namespace Translations

template <>
struct ValueForm<Translations::Lang> {
    static constexpr const char* name = "language";
    static Value ToValue(Translations::Lang language) { return Translations::GetName(language); }
    static bool FromValue(const Value& value, Translations::Lang& language);
};
