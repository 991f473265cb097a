#pragma once

#include <string_view>

#include "base/Fields.h"
#include "base/FormatError.h"

// Described types from XML documents. A field is an attribute or child element of its name; a list is an
// element with its items below it. What isn't described is skipped, what is absent keeps its initial value.
namespace XmlRecords {

void ReadField(std::string_view text, std::string_view root, const FieldType& type, void* record);

// Throws a `FormatError` when the document or a value in it can't be read.
template <class T>
T Read(std::string_view text, std::string_view root) {
    T record{};
    ReadField(text, root, FieldTypeOf<T>(), &record);
    return record;
}

}  // namespace XmlRecords
