/*
 * Appends a number byte by byte: 258 in two bytes becomes 2, 1.
 */
#pragma once

#include <string>

// The lowest byte first.
inline void AppendNumber(std::string& target, std::size_t number, int bytes) {
    for (int i = 0; i < bytes; ++i) target += static_cast<char>(number >> 8 * i & 255);
}
