#pragma once

#include <charconv>
#include <string>

// With exactly that many decimals, and a point as both of the app's cultures have it: "0.50".
inline std::string ToFixedPoint(float number, int decimals) {
    char text[64];
    return {text, std::to_chars(text, std::end(text), number, std::chars_format::fixed, decimals).ptr};
}
