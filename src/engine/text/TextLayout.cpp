/*
 * Turns a text and a style into lines, glyphs, characters and links at places in a rectangle.
 * Create and Measure each build a Typesetter for one call; it parses and shapes the text as it is
 * constructed. Place then chooses a font size, wraps, cuts the text and wraps again if there are
 * too many lines, and walks the pieces once to place them. Widths and heights are in the
 * rectangle's units until they are multiplied by the scale on their way into the layout.
 */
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
    // The flow is made from the font and the source, so these members must stay declared before
    // it.
    Typesetter(std::string_view text, const TextStyle& style)
        : mStyle(style),
          mFont(style.font ? style.font : Font::GetDefault()),
          mSource(ToUtf16(text)),
          mFlow(style.hasMarkup ? MarkedText::Parse(mSource) : MarkedText::FromPlain(mSource), *mFont,
                style.isBold, style.isItalic) {}

    Vec2 Measure(float width) const {
        const float size = mStyle.isBestFit ? mStyle.maxSize : mStyle.size;
        auto lines = Wrap(size, width).lines;
        if (AreTooMany(lines)) lines.resize(std::size_t(mStyle.maxLines));
        // The width comes from a second wrap without a limit, so it can be larger than the given
        // one, while the height belongs to the wrapped and shortened lines.
        return {mFlow.Wrap(size, endless).GetWidth(), GetHeight(lines)};
    }

    TextLayout Place(Rect rect, float scale) const {
        const float size = ChooseSize(rect.Size());
        const auto lines = Wrap(size, rect.width).lines;
        if (!AreTooMany(lines)) return Place(mFlow, lines, size, rect, scale);

        // The shortened text is shaped and broken anew, as the ellipsis is now a part of it.
        const TextFlow cut(mFlow.GetText().CutAt(FindCut(lines, size, rect.width)), *mFont, mStyle.isBold,
                           mStyle.isItalic);
        auto kept = cut.Wrap(size, mStyle.isWrapped ? rect.width + tolerance : endless).lines;
        if (AreTooMany(kept)) kept.resize(std::size_t(mStyle.maxLines));  // the ellipsis stays on the last
        TextLayout layout = Place(cut, kept, size, rect, scale);
        layout.isCut = true;
        return layout;
    }

private:
    static constexpr float endless = std::numeric_limits<float>::infinity();

    TextFlow::Lines Wrap(float fontSize, float width) const {
        return mFlow.Wrap(fontSize, mStyle.isWrapped ? width + tolerance : endless);
    }

    bool AreTooMany(const std::vector<TextFlow::Line>& lines) const {
        return mStyle.maxLines > 0 && std::ssize(lines) > mStyle.maxLines;
    }

    // Where the last line that is kept must end to leave room for an ellipsis.
    std::size_t FindCut(const std::vector<TextFlow::Line>& lines, float fontSize, float width) const;
    TextLayout Place(const TextFlow& flow, const std::vector<TextFlow::Line>& lines, float fontSize,
                     Rect rect, float scale) const;

    float GetLineHeight(const TextFlow::Line& line) const {
        return (mFont->GetAscent() + mFont->GetDescent()) * line.fontSize;
    }
    float GetAdvance(const TextFlow::Line& line) const {
        return GetLineHeight(line) * (mStyle.lineSpacing == 0 ? 1 : mStyle.lineSpacing);
    }
    float GetHeight(const std::vector<TextFlow::Line>& lines) const {
        // The last line counts without line spacing: three lines of height 50 at a spacing of 1.2
        // take 60 + 60 + 50 = 170. There must be at least one line, which Wrap gives even for an
        // empty text.
        float height = GetLineHeight(lines.back());
        for (std::size_t i = 0; i + 1 < lines.size(); ++i) height += GetAdvance(lines[i]);
        return height;
    }

    bool Fits(float fontSize, Vec2 size) const {
        const TextFlow::Lines lines = Wrap(fontSize, size.x);
        // A size at which a word has to be split counts as too large. The width matters for a text
        // that isn't wrapped, as nothing else limits its lines.
        return !lines.hasBrokenWord && !AreTooMany(lines.lines) && lines.GetWidth() <= size.x + tolerance &&
               GetHeight(lines.lines) <= size.y + tolerance;
    }

    float ChooseSize(Vec2 size) const {
        if (!mStyle.isBestFit) return mStyle.size;
        // The upper bound is raised to minSize where needed, because std::clamp requires its
        // bounds to be in order.
        const float largest = std::clamp(mStyle.maxSize, mStyle.minSize, std::max(mStyle.minSize, 1000.f));
        if (Fits(largest, size)) return largest;
        int fitting = static_cast<int>(mStyle.minSize);
        int tooLarge = static_cast<int>(std::ceil(largest));
        // Halves the range between a size taken as fitting and one taken as too large until they
        // are neighbours: from 10 and 40 it tries 25, then 32 if that fits or 17 if not. The
        // smallest size is never tried; it is the answer when nothing fits.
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

// Adds a character to the link before it, or begins the next.
void AddToLinks(TextLayout& layout, const TextLook& look, float baseline, float size) {
    const TextLine& line = layout.lines.back();
    const TextCharacter& character = layout.characters.back();
    const Rect place{character.cursorX, line.top - line.height, character.width, line.height};
    if (!layout.links.empty()) {
        TextLayout::Link& last = layout.links.back();
        // A link that goes on in the next line has another y there and so gets a second entry.
        // Gaps below one pixel are bridged.
        if (last.target == look.link && last.place.y == place.y && place.x - last.place.Right() < 1) {
            last.place.width = last.underline.width = place.Right() - last.place.x;
            return;
        }
    }
    // At a size of 50 the line under the link is 3 thick and its lower edge is 9 below the
    // baseline.
    const Rect underline{place.x, baseline - 0.18f * size, place.width, 0.06f * size};
    layout.links.push_back({look.link, place, underline, look.color});
}

// Widens the outermost cursors and lines by the height of the highest line. The right and lower
// sides get it twice, since cursorX and top are only the left and upper edges. With a height of
// 50, cursors from 0 to 300 give -50 to 400. Needs at least one line and one character.
Rect FindBounds(const TextLayout& layout) {
    const auto [left, right] = std::ranges::minmax(layout.characters, {}, &TextCharacter::cursorX);
    const float reach =
        std::ranges::max(layout.lines, {}, &TextLine::height).height;  // of ink beyond its place
    const Vec2 low = Vec2{left.cursorX - reach, layout.lines.back().top - 2 * reach} / layout.pixelsPerUnit;
    const Vec2 high =
        Vec2{right.cursorX + 2 * reach, layout.lines.front().top + reach} / layout.pixelsPerUnit;
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Takes the ellipsis off the width, then walks on from the start of the last kept line while units
// fit. With a width of 100, an ellipsis of 10 and units of 30, the cut falls after the third. It
// may fall inside a word that had been moved to the next line. Call it only when there are more
// than maxLines lines.
std::size_t Typesetter::FindCut(const std::vector<TextFlow::Line>& lines, float fontSize, float width) const {
    const TextFlow::Line& last = lines[std::size_t(mStyle.maxLines) - 1];
    float room = width - mFont->Shape(u"…", mStyle.isBold, mStyle.isItalic)->width * last.fontSize;
    std::size_t cut = last.start;
    for (const TextFlow::Piece& piece : mFlow.GetPieces()) {
        if (piece.GetEnd() <= last.start) continue;
        for (std::size_t place = std::max(piece.start, last.start); place < piece.GetEnd(); ++place) {
            room -= piece.shaped->widths[place - piece.start] * piece.GetSize(fontSize);
            if (room < 0) return cut;
            // Blanks use up room but don't move the cut, so the ellipsis follows a word directly.
            if (!piece.isBlank) cut = place + 1;
        }
        // What stands behind a forced break must not be pulled up into this line.
        if (piece.endsLine) break;
    }
    // CutAt needs a unit at the cut, whose place the ellipsis takes.
    return std::min(cut, mFlow.GetText().text.size() - 1);
}

TextLayout Typesetter::Place(const TextFlow& flow, const std::vector<TextFlow::Line>& lines, float fontSize,
                             Rect rect, float scale) const {
    TextLayout layout{.fontSize = fontSize, .pixelsPerUnit = scale, .font = mFont};
    layout.lines.reserve(lines.size());
    layout.characters.reserve(mSource.size() + 1);

    // 0 for left and top, 1 for right and bottom
    const float alignX = static_cast<float>(static_cast<int>(mStyle.align) % 3) / 2;
    // Align counts in rows of three: the value 5 is column 2 and row 1, which gives 1 across and
    // 0.5 down.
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
        // The old line must be finished before the new one is added, because AlignByInk moves the
        // characters of the newest line.
        if (!layout.lines.empty()) endLine();
        const TextFlow::Line& line = lines[layout.lines.size()];
        if (!layout.lines.empty()) top -= GetAdvance(lines[layout.lines.size() - 1]);
        x = rect.x + (rect.width - line.width) * alignX;
        // The largest size on the line sets the baseline, which its smaller parts share.
        baseline = top - mFont->GetAscent() * line.fontSize;
        layout.lines.push_back(
            {static_cast<int>(layout.characters.size()), top * scale, GetLineHeight(line) * scale});
    };
    // Markup stands where what follows it does.
    auto addMarkup = [&](std::size_t end) { layout.characters.resize(end, {x * scale, 0}); };

    startLine();
    for (const TextFlow::Piece& piece : flow.GetPieces()) {
        const float size = piece.GetSize(layout.fontSize);
        auto glyph = piece.shaped->glyphs.begin();
        for (std::size_t i = 0; i < piece.shaped->widths.size(); ++i) {
            const std::size_t place = piece.start + i;
            // The line starts before the markup is added, so tags in front of its first unit
            // belong to it.
            if (layout.lines.size() < lines.size() && lines[layout.lines.size()].start == place) startLine();
            // Fills up to the unit's index in the source, so that the character added below lands
            // at that index.
            addMarkup(flow.GetText().sources[place]);
            // Relies on glyphs being in the order of their characters; a unit may have several or
            // none.
            for (; glyph != piece.shaped->glyphs.end() && glyph->character == i; ++glyph) {
                const Vec2 origin = Vec2{x + glyph->x * size, baseline + glyph->y * size} * scale;
                layout.glyphs.push_back({glyph->face, glyph->id, size * scale, origin, piece.look->color});
            }
            const float width = piece.shaped->widths[i] * size;
            layout.characters.push_back({x * scale, width * scale});
            if (!piece.look->link.empty()) AddToLinks(layout, *piece.look, baseline * scale, size * scale);
            x += width;
        }
    }
    // An empty line after a final forced break has no unit that could start it in the loop.
    if (layout.lines.size() < lines.size()) startLine();
    // Adds the closing character, and before it any markup or cut text that is left, all at the
    // end of the last line.
    addMarkup(mSource.size() + 1);
    endLine();
    layout.bounds = FindBounds(layout);
    return layout;
}

// Measures from the first to the last ink of the line and shifts it as a whole. In a rectangle
// from 0 to 100, ink from 3 to 83 that is to be centred moves by 7, to 10 and 90. A line without
// ink stays where it is.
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
