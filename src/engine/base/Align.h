/*
 * Names nine places row by row, so that each has the number 3 * row + column: MiddleRight is 3 + 2
 * = 5.
 */
#pragma once

#include "base/FieldType.h"

// Where something stands in a larger rectangle.
enum class Align {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};
template <>
struct EnumNames<Align> {
    // In the order of the enumerators, so names[5] is "MiddleRight".
    static constexpr std::array names{"UpperLeft",  "UpperCenter",  "UpperRight",
                                      "MiddleLeft", "MiddleCenter", "MiddleRight",
                                      "LowerLeft",  "LowerCenter",  "LowerRight"};
};
