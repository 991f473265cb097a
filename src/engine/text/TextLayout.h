#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Align.h"
#include "base/Color.h"
#include "base/Geometry.h"

class Font;
class FontFace;
class Mesh;

struct TextStyle {
    std::shared_ptr<Font> font;  // none: the default font
    float size = 44;
    bool isBold = false;
    bool isItalic = false;
    Align align = Align::UpperLeft;
    bool isAlignedByInk =
        false;              // left and right by what is seen of the letters, without the space around them
    float lineSpacing = 1;  // from line to line, in heights of a line; 0 is read as 1
    bool hasMarkup =
        true;  // <b>, <i>, <size=N>, <color=#RRGGBB, #RGB or name>, <link=target>; unknown tags stay as text
    bool isWrapped = true;   // at the rectangle's width
    bool isBestFit = false;  // the largest whole size from `minSize` to `maxSize` at which the text fits
    float minSize = 10;
    float maxSize = 40;
    int maxLines = 0;  // above 0, a text that needs more is cut and ends in "…"

    bool operator==(const TextStyle&) const = default;
};

struct TextLine {
    int firstCharacter = 0;
    float top = 0;
    float height = 0;  // from the top of its highest letters to the bottom of its lowest; no line spacing
};

struct TextCharacter {
    float cursorX = 0;  // where a caret before it stands
    float width = 0;    // 0 for markup
};

// A text laid out in a rectangle. There is one character for every UTF-16 unit of the source text, markup
// included, and a closing one of width 0. Lengths are in pixels and count from the rectangle's pivot,
// upwards; divided by `pixelsPerUnit` they are in the units of the rectangle.
struct TextLayout {
    struct Glyph {
        const FontFace* face = nullptr;
        std::uint32_t id = 0;
        float size = 0;
        Vec2 origin;
        std::optional<Color> color;  // given by markup
    };

    // What a link takes of one line.
    struct Link {
        std::string target;
        Rect place;
        Rect underline;
        std::optional<Color> color;
    };

    std::vector<TextLine> lines;
    std::vector<TextCharacter> characters;
    std::vector<Glyph> glyphs;
    std::vector<Link> links;
    Rect bounds;         // in units: nothing is drawn outside
    float fontSize = 0;  // in units; the chosen one for best fit
    float pixelsPerUnit = 1;
    bool isCut = false;  // and ends in "…"
    std::shared_ptr<Font> font;

    static TextLayout Create(std::string_view text, const TextStyle& style, Rect rect,
                             float pixelsPerUnit = 1);
    // What the text takes, in units: its width when only forced breaks end a line, its height when wrapped at
    // `width`.
    static Vec2 Measure(std::string_view text, const TextStyle& style, float width);

    // The line that a character stands on.
    std::size_t FindLine(int character) const;

    // How the rectangle stands on the screen: letters are only sharp when they are drawn pixel by pixel.
    struct Place {
        float scale = 1;  // pixels for one unit
        Vec2 pivot;       // in pixels

        bool operator==(const Place&) const = default;
    };
    // Adds the glyphs, in units.
    void AddTo(Mesh& mesh, Color color, const Place& place) const;
};
