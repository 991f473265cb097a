#include "text/TextLayout.h"

#include <span>

#include "base/Utf16.h"
#include "text/FontFace.h"
#include "text/TextFlow.h"

namespace {

// Sums of widths differ by a little from the width that was measured before.
constexpr float tolerance = 0.01f;

// One text in one style, measured and placed.
class Typesetter {
public:
    Typesetter(std::string_view text, const TextStyle& style)
        : mStyle(style),
          mFont(style.font ? style.font : Font::GetDefault()),
          mSource(ToUtf16(text)),
          mFlow(style.hasMarkup ? MarkedText::Parse(mSource) : MarkedText::FromPlain(mSource), *mFont,
                style.isBold, style.isItalic) {}

    Vec2 Measure(float width) const {
        const float size = mStyle.isBestFit ? mStyle.maxSize : mStyle.size;
        return {mFlow.Wrap(size, endless).GetWidth(), GetHeight(Wrap(size, width).lines)};
    }

    TextLayout Place(Rect rect, float scale) const;

private:
    static constexpr float endless = std::numeric_limits<float>::infinity();

    TextFlow::Lines Wrap(float fontSize, float width) const {
        return mFlow.Wrap(fontSize, mStyle.isWrapped ? width + tolerance : endless);
    }

    float GetLineHeight(const TextFlow::Line& line) const {
        return (mFont->GetAscent() + mFont->GetDescent()) * line.fontSize;
    }
    float GetAdvance(const TextFlow::Line& line) const {
        return GetLineHeight(line) * (mStyle.lineSpacing == 0 ? 1 : mStyle.lineSpacing);
    }
    float GetHeight(const std::vector<TextFlow::Line>& lines) const {
        float height = GetLineHeight(lines.back());
        for (std::size_t i = 0; i + 1 < lines.size(); ++i) height += GetAdvance(lines[i]);
        return height;
    }

    bool Fits(float fontSize, Vec2 size) const {
        const TextFlow::Lines lines = Wrap(fontSize, size.x);
        return !lines.hasBrokenWord && lines.GetWidth() <= size.x + tolerance &&
               GetHeight(lines.lines) <= size.y + tolerance;
    }

    float ChooseSize(Vec2 size) const {
        if (!mStyle.isBestFit) return mStyle.size;
        const float largest = std::clamp(mStyle.maxSize, mStyle.minSize, std::max(mStyle.minSize, 1000.f));
        if (Fits(largest, size)) return largest;
        int fitting = static_cast<int>(mStyle.minSize);
        int tooLarge = static_cast<int>(std::ceil(largest));
        while (tooLarge - fitting > 1) {
            const int middle = (fitting + tooLarge) / 2;
            (Fits(static_cast<float>(middle), size) ? fitting : tooLarge) = middle;
        }
        return std::max(static_cast<float>(fitting), mStyle.minSize);
    }

    // Moves the last line so that the ink of its glyphs, the first of which is given, is aligned.
    void AlignByInk(TextLayout& layout, std::size_t firstGlyph, Rect rect, float alignX) const;

    const TextStyle& mStyle;
    const std::shared_ptr<Font> mFont;
    const std::u16string mSource;
    const TextFlow mFlow;
};

TextLayout Typesetter::Place(Rect rect, float scale) const {
    TextLayout layout{.fontSize = ChooseSize(rect.Size()), .pixelsPerUnit = scale, .font = mFont};
    const std::vector<TextFlow::Line> lines = Wrap(layout.fontSize, rect.width).lines;
    layout.lines.reserve(lines.size());
    layout.characters.reserve(mSource.size() + 1);

    // 0 for left and top, 1 for right and bottom
    const float alignX = static_cast<float>(static_cast<int>(mStyle.align) % 3) / 2;
    const float alignY = static_cast<float>(static_cast<int>(mStyle.align) / 3) / 2;
    float top = rect.Top() - (rect.height - GetHeight(lines)) * alignY;
    float x = 0;
    float baseline = 0;
    std::size_t firstGlyph = 0;
    auto endLine = [&] {
        if (mStyle.isAlignedByInk) AlignByInk(layout, firstGlyph, rect, alignX);
        firstGlyph = layout.glyphs.size();
    };
    auto startLine = [&] {
        if (!layout.lines.empty()) endLine();
        const TextFlow::Line& line = lines[layout.lines.size()];
        if (!layout.lines.empty()) top -= GetAdvance(lines[layout.lines.size() - 1]);
        x = rect.x + (rect.width - line.width) * alignX;
        baseline = top - mFont->GetAscent() * line.fontSize;
        layout.lines.push_back(
            {static_cast<int>(layout.characters.size()), top * scale, GetLineHeight(line) * scale});
    };
    // Markup stands where what follows it does.
    auto addMarkup = [&](std::size_t end) { layout.characters.resize(end, {x * scale, 0}); };

    startLine();
    for (const TextFlow::Piece& piece : mFlow.GetPieces()) {
        const float size = piece.GetSize(layout.fontSize);
        auto glyph = piece.shaped->glyphs.begin();
        for (std::size_t i = 0; i < piece.shaped->widths.size(); ++i) {
            const std::size_t place = piece.start + i;
            if (layout.lines.size() < lines.size() && lines[layout.lines.size()].start == place) startLine();
            addMarkup(mFlow.GetText().sources[place]);
            for (; glyph != piece.shaped->glyphs.end() && glyph->character == i; ++glyph) {
                const Vec2 origin = Vec2{x + glyph->x * size, baseline + glyph->y * size} * scale;
                layout.glyphs.push_back({glyph->face, glyph->id, size * scale, origin, piece.look->color});
            }
            const float width = piece.shaped->widths[i] * size;
            layout.characters.push_back({x * scale, width * scale});
            x += width;
        }
    }
    if (layout.lines.size() < lines.size()) startLine();
    addMarkup(mSource.size() + 1);
    endLine();
    return layout;
}

void Typesetter::AlignByInk(TextLayout& layout, std::size_t firstGlyph, Rect rect, float alignX) const {
    const std::span glyphs = std::span(layout.glyphs).subspan(firstGlyph);
    float left = endless;
    float right = -endless;
    for (const TextLayout::Glyph& glyph : glyphs) {
        const auto [start, end] = glyph.face->GetInk(glyph.id);
        if (start == end) continue;
        left = std::min(left, glyph.origin.x + start * glyph.size);
        right = std::max(right, glyph.origin.x + end * glyph.size);
    }
    if (right < left) return;

    const float scale = layout.pixelsPerUnit;
    const float shift = rect.x * scale + (rect.width * scale - (right - left)) * alignX - left;
    for (TextLayout::Glyph& glyph : glyphs) glyph.origin.x += shift;
    const auto first = static_cast<std::size_t>(layout.lines.back().firstCharacter);
    for (TextCharacter& character : std::span(layout.characters).subspan(first)) character.cursorX += shift;
}

}  // namespace

TextLayout TextLayout::Create(std::string_view text, const TextStyle& style, Rect rect, float pixelsPerUnit) {
    return Typesetter(text, style).Place(rect, pixelsPerUnit);
}

Vec2 TextLayout::Measure(std::string_view text, const TextStyle& style, float width) {
    return Typesetter(text, style).Measure(width);
}

std::size_t TextLayout::FindLine(int character) const {
    std::size_t line = 0;
    while (line + 1 < lines.size() && lines[line + 1].firstCharacter <= character) ++line;
    return line;
}
