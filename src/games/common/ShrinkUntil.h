#pragma once

// Tries ever smaller scales, from 1 on, until one `fits` or the next would be too small to read. The call
// applies the scale that it is given, so the last one stays.
template <class Fits>
void ShrinkUntil(const Fits& fits) {
    constexpr float smallest = 0.2f;
    constexpr float step = 0.95f;
    for (float scale = 1; scale > smallest && !fits(scale); scale *= step) {
    }
}
