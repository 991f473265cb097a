/*
 * Computes the curves that shape the way from one animation key to the next.
 */
#include "book_runtime/document/Easing.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float pi = 3.1415927f;

float Clamp(float u) { return std::clamp(u, 0.0f, 1.0f); }

}  // namespace

float Xml::Easing::EaseInOut(float u) { return Clamp(u * u * (3 - 2 * u)); }
float Xml::Easing::EaseIn(float u) { return Clamp(std::sin(u * pi / 2)); }
float Xml::Easing::EaseOut(float u) { return Clamp(1 - std::cos(u * pi / 2)); }
// Three full sine turns, as the square runs from 1 to 4, fading out towards 1.
float Xml::Easing::Bounce(float u) { return std::abs(std::sin(6.28f * (u + 1) * (u + 1)) * (1 - u)); }

float Xml::Easing::Spring(float from, float to, float u) {
    u = Clamp(u);
    // The swing is 0 at both ends, so the curve starts at `from` and lands on `to`.
    const float swing = std::sin(u * pi * (0.2f + 2.5f * u * u * u)) * std::pow(1 - u, 2.2f);
    return from + (to - from) * (swing + u) * (1 + 1.2f * (1 - u));
}
