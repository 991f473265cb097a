#pragma once

#include "base/FieldType.h"

// The name of an enumeration's value, or its number when it has none.
template <class Enum>
std::string GetEnumText(Enum value) {
    return static_cast<const PlainType&>(FieldTypeOf<Enum>()).ToText(&value);
}
