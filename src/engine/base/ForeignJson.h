#pragma once

#include "base/Json.h"

// JSON documents of others, in which one odd value must cost only itself.
namespace ForeignJson {

bool IsValid(std::string_view text);  // whether it is JSON at all

// Members and items that don't fit are left out, and each such member is logged once; a flag may be 0 or 1;
// half a character becomes U+FFFD. Throws a `FormatError` when the text is no JSON, or nothing like the type.
void ReadField(std::string_view text, const FieldType& type, void* field);

template <class T>
T Read(std::string_view text) {
    T result{};
    ReadField(text, FieldTypeOf<T>(), &result);
    return result;
}

}  // namespace ForeignJson
