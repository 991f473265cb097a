#pragma once

#include <string>
#include <string_view>

#include "base/Fields.h"
#include "base/FormatError.h"

// Any JSON value, kept as its text. Read so, it can be taken apart later; written, its text stands as it is.
struct JsonText {
    std::string text = "null";
    bool operator==(const JsonText&) const = default;
};

template <>
struct ValueForm<JsonText> {
    static constexpr const char* name = "any JSON value";
    static Value ToValue(const JsonText& json) { return json.text; }
    static bool FromValue(const Value& value, JsonText& json);
};

// Described types from and to JSON text. Absent members, and null, leave what stands there.
namespace Json {

void ReadField(std::string_view text, const FieldType& type, void* field);

// On a `FormatError` the target is as before.
template <class T>
void Read(std::string_view text, T& target) {
    T result = target;
    ReadField(text, FieldTypeOf<T>(), &result);
    target = std::move(result);
}

template <class T>
T Read(std::string_view text) {
    T result{};
    ReadField(text, FieldTypeOf<T>(), &result);
    return result;
}

struct Style {
    bool isIndented = false;
    bool hasNulls = true;  // writes absent members as null
};

std::string WriteField(const FieldType& type, const void* field, Style style);

template <class T>
std::string Write(const T& object, Style style = {}) {
    return WriteField(FieldTypeOf<T>(), &object, style);
}

// The text of one member as it stands in the object, found without reading the rest; empty when there is
// none.
std::string_view FindMember(std::string_view object, std::string_view name);

// One object with the members of both, the first one's in front; names may stand twice.
std::string Join(std::string_view firstObject, std::string_view secondObject);

}  // namespace Json
