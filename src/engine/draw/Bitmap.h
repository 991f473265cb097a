#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// Decodes PNG, JPEG and WebP files. May be used on any thread.
namespace Bitmap {

// More than any screen can show; a file that claims more would only eat up the memory.
constexpr int longestSide = 8192;

enum class Alpha { Straight, Premultiplied };

// Pixels as in a `Texture`, scaled to that size. Throws when the file can't be decoded.
std::vector<std::uint8_t> Decode(std::string_view file, int width, int height, Alpha alpha);

}  // namespace Bitmap
