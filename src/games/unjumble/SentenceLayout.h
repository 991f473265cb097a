#pragma once

#include <vector>

#include "games/unjumble/UnjumbleSentencesData.h"

// Where the words of a sentence stand, in lines, on a board whose origin is the middle of the area.
struct SentenceLayout {
    struct Line {
        Vec2 underlineCenter;
        Vec2 underlineSize;  // half a gap longer than the words, to either side
    };

    std::vector<Vec2> positions;  // upper left corners, in order
    std::vector<Line> lines;
    Vec2 size;

    static SentenceLayout Create(const UnjumbleSentencesData& aData,
                                 const UnjumbleSentencesData::Sentence& aSentence,
                                 const std::vector<float>& aWidths, float aHeight, Vec2 aArea);
};
