/*
 * Cuts a text into shaped pieces once, so that it can be put into lines many times. The
 * constructor splits the text at its possible line breaks, parts each stretch into a word and the
 * blanks behind it, and splits those again where the look changes. Wrap hands one stretch at a
 * time to a LineFiller, which only multiplies stored widths by a font size, so another size needs
 * no new shaping.
 */
#include "text/TextFlow.h"

#include <unicode/uchar.h>

#include <span>

#include "text/LineBreaks.h"

namespace {

// Spaces at which no line may end count as part of a word and keep their width at a line's end.
bool IsBlank(char16_t unit) {
    constexpr char16_t fixedBlanks[] = {0xA0, 0x2007, 0x202F};
    return u_isUWhiteSpace(unit) &&
           std::find(std::begin(fixedBlanks), std::end(fixedBlanks), unit) == std::end(fixedBlanks);
}

// Puts pieces into lines from the top.
class LineFiller {
public:
    LineFiller(float fontSize, float width) : mFontSize(fontSize), mWidth(width) { Start(0); }

    // The pieces up to the next place where a line may end.
    void Add(std::span<const TextFlow::Piece> pieces) {
        float width = 0;
        for (const auto& piece : pieces) {
            if (!piece.isBlank) width += piece.shaped->width * piece.GetSize(mFontSize);
        }
        // Blanks don't count: with 60 of 100 taken, a word of 40 and a blank of 10 still fit. At
        // mX 0 a new line would only leave an empty one behind.
        if (mX > 0 && mX + width > mWidth) Start(pieces.front().start);
        for (const auto& piece : pieces) {
            if (piece.isBlank || width <= mWidth) {
                Place(piece, piece.shaped->width);
            } else {
                Break(piece);
            }
        }
        if (pieces.back().endsLine) Start(pieces.back().GetEnd());
    }

    TextFlow::Lines Finish() {
        // After a forced break at the end of the text the last line has no pieces. It takes the
        // size used last, so that it still has a height.
        if (mLines.lines.back().fontSize == 0) mLines.lines.back().fontSize = mLastSize;
        return std::move(mLines);
    }

private:
    void Start(std::size_t start) {
        mLines.lines.push_back({start});
        mX = 0;
    }

    void Place(const TextFlow::Piece& piece, float width) {
        TextFlow::Line& line = mLines.lines.back();
        const float size = piece.GetSize(mFontSize);
        mX += width * size;
        if (!piece.isBlank) line.width = mX;
        line.fontSize = std::max(line.fontSize, size);
        mLastSize = size;
    }

    // Fills lines character by character.
    void Break(const TextFlow::Piece& piece) {
        for (std::size_t i = 0; i < piece.shaped->widths.size(); ++i) {
            const float width = piece.shaped->widths[i];
            // A unit wider than the line still gets one of its own, and units of width 0 stay with
            // the one before. At a width of 10, units of 4 break before the third.
            if (mX > 0 && width > 0 && mX + width * piece.GetSize(mFontSize) > mWidth) {
                Start(piece.start + i);
                mLines.hasBrokenWord = true;
            }
            Place(piece, width);
        }
    }

    const float mFontSize;
    const float mWidth;
    TextFlow::Lines mLines;
    float mX = 0;
    float mLastSize = mFontSize;
};

}  // namespace

float TextFlow::Lines::GetWidth() const {
    float width = 0;
    for (const Line& line : lines) width = std::max(width, line.width);
    return width;
}

TextFlow::TextFlow(MarkedText text, Font& font, bool isBold, bool isItalic) : mText(std::move(text)) {
    auto span = mText.spans.begin();
    // The calls share the span iterator, which only moves forward, so parts must be added in the
    // order of the text.
    const auto add = [&](std::size_t start, std::size_t end, bool isBlank) {
        while (start < end) {
            while (span->end <= start) ++span;
            // Pieces point into mText.spans, which must not change after this.
            const TextLook& look = span->look;
            const std::size_t next = std::min(end, span->end);
            const auto part = std::u16string_view(mText.text).substr(start, next - start);
            mPieces.push_back(
                {start, font.Shape(part, isBold || look.isBold, isItalic || look.isItalic), &look, isBlank});
            start = next;
        }
    };

    std::size_t start = 0;
    for (const LineBreak& lineBreak : FindLineBreaks(mText.text)) {
        std::size_t blanks = lineBreak.place;
        while (blanks > start && IsBlank(mText.text[blanks - 1])) --blanks;
        add(start, blanks, false);
        add(blanks, lineBreak.place, true);
        // Wrap looks for this mark and steps one past it, so the last piece of the text must carry
        // it.
        mPieces.back().isLast = true;
        mPieces.back().endsLine = lineBreak.isForced;
        start = lineBreak.place;
    }
}

TextFlow::Lines TextFlow::Wrap(float fontSize, float width) const {
    LineFiller filler(fontSize, width);
    for (auto begin = mPieces.begin(); begin != mPieces.end();) {
        const auto end =
            std::next(std::find_if(begin, mPieces.end(), [](const Piece& piece) { return piece.isLast; }));
        filler.Add({begin, end});
        begin = end;
    }
    return filler.Finish();
}
