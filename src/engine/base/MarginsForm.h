#pragma once

#include "base/FieldType.h"
#include "base/Geometry.h"

// "20 20 0 10" for left, right, top and bottom, or one number for all.
template <>
struct ValueForm<Margins> {
    static constexpr const char* name = "margins";
    static Value ToValue(const Margins& margins);
    static bool FromValue(const Value& value, Margins& margins);
};
