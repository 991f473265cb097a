#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class FontFace;

// A word as glyphs. Lengths are for a font size of 1.
struct ShapedText {
    struct Glyph {
        const FontFace* face = nullptr;
        std::uint32_t id = 0;
        std::uint32_t character = 0;  // index of the UTF-16 unit that it belongs to
        float x = 0;                  // from the left edge of that character
        float y = 0;                  // from the baseline
    };

    std::vector<Glyph> glyphs;
    std::vector<float> widths;  // of every UTF-16 unit; ligatures are shared out, marks have none
    float width = 0;
};

// Words come again and again, on one page and at every size.
class ShapedTextCache {
public:
    template <class Shape>
    std::shared_ptr<const ShapedText> Get(std::u16string_view text, const Shape& shape) {
        const auto found = mTexts.find(text);
        if (found != mTexts.end()) return found->second;
        if (mTexts.size() >= capacity) mTexts.clear();
        return mTexts.emplace(text, std::make_shared<ShapedText>(shape())).first->second;
    }

private:
    struct Hash : std::hash<std::u16string_view> {
        using is_transparent = void;
    };
    static constexpr std::size_t capacity = 10000;

    std::unordered_map<std::u16string, std::shared_ptr<const ShapedText>, Hash, std::equal_to<>> mTexts;
};
