#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"

// For words of others inside a text with markup: shown as they stand.
std::string EscapeMarkup(std::string text);

// How a part of a text looks where markup says otherwise than the style.
struct TextLook {
    bool isBold = false;
    bool isItalic = false;
    std::optional<float> size;
    std::optional<Color> color;
    std::string link;  // its target
};

// A text without its markup.
struct MarkedText {
    struct Span {
        std::size_t end = 0;  // in `text`
        TextLook look;
    };

    std::u16string text;
    std::vector<std::uint32_t> sources;  // where each unit of `text` stands in the source
    std::vector<Span> spans;             // all of `text`, in order

    static MarkedText Parse(std::u16string_view source);
    static MarkedText FromPlain(std::u16string_view source);

    // The units before `end`, and an ellipsis in the place and look of the next.
    MarkedText CutAt(std::size_t end) const;
};
