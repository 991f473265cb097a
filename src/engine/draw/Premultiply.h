#pragma once

#include <cstddef>
#include <cstdint>

// Multiplies the colours of `count` pixels by their alpha. Both places may be the same.
inline void Premultiply(const std::uint8_t* from, std::uint8_t* to, std::size_t count) {
    for (std::size_t i = 0; i < count * 4; i += 4) {
        const unsigned alpha = from[i + 3];
        for (std::size_t part = i; part < i + 3; ++part) {
            const unsigned product = from[part] * alpha + 128;
            to[part] = std::uint8_t((product + (product >> 8)) >> 8);
        }
        to[i + 3] = std::uint8_t(alpha);
    }
}
