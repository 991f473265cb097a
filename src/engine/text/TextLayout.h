#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Align.h"
#include "base/Color.h"
#include "base/Geometry.h"
#include "draw/Mesh.h"

class Font;

using TextAlign = Align;

struct TextStyle {
    std::shared_ptr<Font> font;  // none: the default font
    float size = 44;
    Color color;
    TextAlign align = TextAlign::UpperLeft;
    float lineSpacing = 1;     // factor of the font's line height
    bool hasMarkup = true;     // <b>, <i>, <size=N>, <color=#RRGGBB or name>; unknown tags stay as text
    bool isWrapped = true;     // at the rectangle's width
    bool isBestFit = false;    // the largest size from `minSize` to `maxSize` at which the text fits
    float minSize = 10;
    float maxSize = 40;
    float pixelsPerUnit = 1;   // device pixels for one unit; glyphs are drawn sharp at that scale
    bool isBold = false;
    bool isItalic = false;
};

// Positions are relative to the rectangle's pivot; y grows upwards.
struct TextLine {
    int firstCharacter = 0;  // UTF-16 units of the source text
    float top = 0;
    float height = 0;
};

struct TextCharacter {
    float cursorX = 0;  // where a caret before it stands
    float width = 0;    // 0 for markup
};

// A text laid out in a rectangle. There is one character for every UTF-16 unit of the source text, markup
// included, and a closing one of width 0.
struct TextLayout {
    std::vector<TextLine> lines;
    std::vector<TextCharacter> characters;
    float fontSize = 0;       // the chosen one for best fit
    float pixelsPerUnit = 1;
    Vec2 size;                // of the laid out text

    // With `mesh`, glyphs are added to it.
    static TextLayout Create(std::string_view text, const TextStyle& style, Rect rect, Mesh* mesh = nullptr);
    // What the text would take: its width in one line, its height when wrapped at `width`.
    static Vec2 Measure(std::string_view text, const TextStyle& style, float width);
};
