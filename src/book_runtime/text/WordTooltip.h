#pragma once

#include <string>

// A word of a text layer that the book's word list explains.
struct WordTooltip {
    int position = 0;     // of its first character in the text that the layer shows
    int positionEnd = 0;  // of its last
    std::string word;
    std::string explanation;
    std::string wordClass;
    std::string layerGuid;

    std::string ToString() const {
        return "[WordTooltip] " + word + "\n[E] " + explanation + "\n[WC] " + wordClass + "\n[Pos] " +
               std::to_string(position) + ", " + std::to_string(positionEnd) + "\n[Layer] " + layerGuid;
    }
};
