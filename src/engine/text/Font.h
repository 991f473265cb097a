#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/FieldType.h"
#include "text/ShapedText.h"

class FontFace;

// A typeface with its bold and italic faces, and other fonts for the characters that it lacks.
class Font {
public:
    // By the name that assets/fonts.xml gives it, "story"; the default font when there is no such.
    static std::shared_ptr<Font> Find(std::string_view name);
    static std::shared_ptr<Font> GetDefault();
    // From the bytes of a TrueType or OpenType file; none when they aren't one.
    static std::shared_ptr<Font> FromBytes(const std::vector<std::uint8_t>& bytes, std::string name);

    ~Font();

    const std::string& GetName() const { return mName; }

    // Of a line, above and below the baseline, for a font size of 1.
    float GetAscent() const { return mAscent; }
    float GetDescent() const { return mDescent; }

    // A word or the blanks between two; results are kept.
    std::shared_ptr<const ShapedText> Shape(std::u16string_view text, bool isBold, bool isItalic);

private:
    friend class FontCatalogue;

    struct Style {
        std::string file;
        std::shared_ptr<FontFace> face;
        ShapedTextCache shaped;
    };

    Font(std::string name, std::shared_ptr<FontFace> regular);
    const FontFace& GetFace(std::size_t style);
    // The first font's that has the character, or else this one's.
    const FontFace& FindFace(char32_t character, std::size_t style);
    ShapedText ShapeAnew(std::u16string_view text, std::size_t style);

    std::string mName;
    float mAscent = 0;
    float mDescent = 0;
    std::array<Style, 4> mStyles;  // regular, bold, italic, bold italic
};

template <>
struct ValueForm<std::shared_ptr<Font>> {
    static constexpr const char* name = "font";
    static Value ToValue(const std::shared_ptr<Font>& font);
    static bool FromValue(const Value& value, std::shared_ptr<Font>& font);
};
