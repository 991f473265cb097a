#pragma once

#include <string>
#include <vector>

#include "games/common/BoardGame.h"

// The game data of unjumble sentences. Lengths are canvas units, sounds and pictures resources of the book.
struct UnjumbleSentencesData : BoardGameData {
    struct Sentence {
        std::string text;                     // words with single spaces between them
        std::vector<int> fixedWordIndexes;    // stay where they are and can't be dragged
        std::vector<int> newLineWordIndexes;  // a new line begins after them
        std::vector<std::string> jumbledWords;

        void Describe(Fields& fields);

        std::vector<std::string> Words() const;  // at least one
        bool IsFixed(int aIndex) const;
        // Deals the words: of many random orders, the one that leaves the fewest words in their own place.
        void JumbleWords();
        std::vector<int> GetCorrectWordIndexes(const std::vector<std::string>& aWords) const;
    };

    std::vector<Sentence> sentences;
    std::string textFont;
    int textFontSize = 60;
    float paddingX = 0;
    float paddingY = 0;
    int textAlignment = 4;  // an `Align`; others leave the sentence where its layout begins
    float wordSpacing = 10;
    float lineSpacing = 10;
    float lineHeight = 10;  // how thick the underlines are
    Color lineColor;
    std::string linePatternImgRes;
    std::shared_ptr<Sprite> linePatternImgSprite;
    Color textColor;
    GamePicture textBg;
    Color fixedTextColor;
    Color correctTextColor;  // of a word in its place
    GamePicture correctTextBg;
    float dragSignWidth = 10;  // of the marker that shows where a word would go
    float dragSignHeight = 20;
    Color dragSignColor{0.5f, 0.5f, 0.5f};
    std::string soundStart;
    std::string soundDragStart;
    std::string soundDragEndCorrect;
    std::string soundDragEndIncorrect;
    std::string soundSuccess;

    void Describe(Fields& fields);

    float GetWordGap() const { return wordSpacing + dragSignWidth; }
    int AllWordsToCount() const;  // those that are to be moved
};
