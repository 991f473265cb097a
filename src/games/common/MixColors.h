#pragma once

#include <cmath>

#include "base/Color.h"

// What is a part of the way from one colour to another.
inline Color MixColors(Color from, Color to, float part) {
    return {std::lerp(from.r, to.r, part), std::lerp(from.g, to.g, part), std::lerp(from.b, to.b, part),
            std::lerp(from.a, to.a, part)};
}
