/*
 * Reads a language from its name or from its number as text, so "cn" and "5" both give cn.
 */
#include "data_model/Lang.h"

bool ValueForm<Translations::Lang>::FromValue(const Value& value, Translations::Lang& language) {
    const auto text = value.ToText();
    for (const auto known : {Translations::Lang::en, Translations::Lang::cn}) {
        if (text == Translations::GetName(known) || text == std::to_string(static_cast<int>(known))) {
            language = known;
            return true;
        }
    }
    // `language` is left as it was.
    return false;
}
