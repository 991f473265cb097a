#pragma once

#include <string>
#include <string_view>

#include "base/FieldType.h"

// How JSON and XML documents hold fields, where that differs from the shorter texts of scene files.
namespace DocumentForm {

// A colour or vector is a record of its parts; any other type stays as it is.
const FieldType& WithParts(const FieldType& type);

// For error messages: names of an enumeration that is held as a number don't help.
std::string GetName(const FieldType& type);

// False, and no change, when the text is not exactly a value of that type.
bool SetFromText(const PlainType& type, void* field, std::string_view text);

}  // namespace DocumentForm
