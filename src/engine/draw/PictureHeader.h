#pragma once

#include <optional>
#include <string_view>

// What the first bytes of a picture file tell, before its pixels take up memory.
struct PictureHeader {
    enum class Format { Png, Jpeg, WebP };

    Format format = Format::Png;
    int width = 0;
    int height = 0;
    bool hasInvertedInks = false;  // a JPEG by Adobe's programs: 255 is no ink, if it has inks at all

    // Nothing for other files, or when the size is missing.
    static std::optional<PictureHeader> Read(std::string_view file);
};
