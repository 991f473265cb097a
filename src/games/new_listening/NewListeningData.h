#pragma once

#include <string>
#include <vector>

#include "games/common/BoardGame.h"

// The game data of new listening. Lengths are canvas units, sounds and pictures resources of the book.
struct NewListeningData : BoardGameData {
    enum class Type { Image, Text, ImageAndText };  // what options show

    struct Option {
        std::string text;
        std::string imgRes;
        Color imgColor;

        void Describe(Fields& fields);
    };
    struct Round {
        std::vector<Option> options;
        std::string soundRes;
        int correctanswer = 0;

        void Describe(Fields& fields);
    };

    int type = 0;  // a `Type`; others get no layout
    bool randomize = false;
    float contentPositionY = 0;
    GamePicture contentBg;  // of its types, 1 repeats the picture and 2 stretches it but for the borders
    float contentPaddingX = 0;
    float contentPaddingY = 0;
    float contentSpacingX = 0;
    float contentSpacingY = 0;
    float optionWidth = 400;
    float optionHeight = 400;
    std::string textFont;
    int textFontSize = 60;
    int textAlignment = 4;  // an `Align`
    Color textColor{0, 0, 0};
    GamePicture textBg;  // its type is an `Image::Type`
    float textBgPaddingX = 0;
    float textBgPaddingY = 0;
    std::vector<Round> rounds;
    float animdelay = 0.2f;  // seconds between options
    float answerdelay = 2;   // for which the answer is looked at
    float feedbackPosX = 0;
    float feedbackPosY = 0;
    float feedbackScale = 1;
    std::string soundIntro;
    std::string soundOutro;
    std::string soundCorrectAnswer;
    std::string soundWrongAnswer;

    void Describe(Fields& fields);

    bool Shows(Type aType) const { return type == static_cast<int>(aType); }
    // Of the options of one round, as far as there is room.
    Vec2 GetSize(int aOptionCount, Vec2 aRoom) const;
};
