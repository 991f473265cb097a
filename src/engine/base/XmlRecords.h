#pragma once

#include <optional>
#include <string_view>

#include "base/Fields.h"
#include "base/FormatError.h"

// Described types from XML documents. A field is an attribute or child element of its name; a list is an
// element with its items below it. What isn't described is skipped, what is absent keeps its initial value.
namespace XmlRecords {

// For a strict format: the name of the one element whose fields are attributes. All others have child
// elements.
using AttributeElement = std::optional<std::string_view>;

void ReadField(std::string_view text, std::string_view root, AttributeElement attributeElement,
               const FieldType& type, void* record);

// Throws a `FormatError` when the document or a value in it can't be read.
template <class T>
T Read(std::string_view text, std::string_view root, AttributeElement attributeElement = {}) {
    T record{};
    ReadField(text, root, attributeElement, FieldTypeOf<T>(), &record);
    return record;
}

}  // namespace XmlRecords
