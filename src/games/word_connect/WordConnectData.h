#pragma once

#include <string>
#include <vector>

#include "games/common/BoardGame.h"

// The game data of word connect. Its short names stand for the answer's panel, filled (ap) and empty (api),
// and for the connect panel (cp), which is the wheel, with its letters (cpl).
struct WordConnectData : BoardGameData {
    struct Round {
        std::string clueText;
        std::string clueImgRes;
        std::string answer;
        std::vector<std::string> plusLetters;  // one character each

        void Describe(Fields& fields);

        // Letters are UTF-16 units.
        std::u16string GetAnswer() const;
        // The wheel's: those of the answer and the extra ones, as many as there is room for, in the present
        // order.
        const std::u16string& GetAllLetters();
        void Shuffle();

    private:
        std::u16string mAllLetters;
    };

    std::vector<Round> rounds;
    GamePicture clueBg;
    std::string clueTextFont;
    int clueTextFontSize = 60;
    Color clueTextColor{0, 0, 0};
    GamePicture apLetterBg;
    std::string apLetterTextFont;
    Color apLetterTextColor{0, 0, 0};
    GamePicture apiLetterBg;
    GamePicture cpBg;
    Color cpWrongBgColor{245 / 255.0f, 56 / 255.0f, 56 / 255.0f};
    GamePicture cplBg;
    Color cplActiveBgColor{210 / 255.0f, 214 / 255.0f, 238 / 255.0f};
    std::string cplFont;
    Color cplFontColor{0, 0, 0};
    Color cplActiveFontColor{0, 0, 0};
    Color cplLineColor{210 / 255.0f, 214 / 255.0f, 238 / 255.0f};
    Color cplShuffleColor{193 / 255.0f, 193 / 255.0f, 213 / 255.0f};

    void Describe(Fields& fields);

    void SuitTexts();  // so that all can be read; once the pictures are loaded
};
