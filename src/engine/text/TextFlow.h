#pragma once

#include <memory>
#include <vector>

#include "text/Font.h"
#include "text/TextMarkup.h"

// A text cut into words and shaped, ready to be put into lines at any width and font size.
class TextFlow {
public:
    // A part of one look, between two places where a line can end.
    struct Piece {
        std::size_t start = 0;  // in the text without markup
        std::shared_ptr<const ShapedText> shaped;
        const TextLook* look = nullptr;
        bool isBlank = false;
        bool isLast = false;    // a line may end after it
        bool endsLine = false;  // a line must end after it

        std::size_t GetEnd() const { return start + shaped->widths.size(); }
        float GetSize(float fontSize) const { return look->size.value_or(fontSize); }
    };

    struct Line {
        std::size_t start = 0;  // in the text without markup
        float width = 0;        // without the blanks that hang over its end
        float fontSize = 0;     // the largest
    };

    struct Lines {
        std::vector<Line> lines;
        bool hasBrokenWord = false;  // one that is wider than a line
        float GetWidth() const;
    };

    TextFlow(MarkedText text, Font& font, bool isBold, bool isItalic);
    TextFlow(const TextFlow&) = delete;

    const MarkedText& GetText() const { return mText; }
    const std::vector<Piece>& GetPieces() const { return mPieces; }

    Lines Wrap(float fontSize, float width) const;

private:
    MarkedText mText;
    std::vector<Piece> mPieces;
};
