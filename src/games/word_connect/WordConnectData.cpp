/*
 * Names the fields of the game data for reading, and builds the wheel's letters for a round. The
 * mixed letters are kept in mAllLetters, so callers see one order until Shuffle is called again.
 */
#include "games/word_connect/WordConnectData.h"

#include "base/Shuffle.h"
#include "base/Utf16.h"

namespace {

constexpr std::size_t mostLetters = 12;

}  // namespace

void WordConnectData::Describe(Fields& fields) {
    BoardGameData::Describe(fields);
    fields("rounds", rounds);
    clueBg.DescribeWithBorders(fields, "clueBg");
    fields("clueTextFont", clueTextFont)("clueTextFontSize", clueTextFontSize)("clueTextColor",
                                                                               clueTextColor);
    apLetterBg.DescribeWithBorders(fields, "apLetterBg");
    fields("apLetterTextFont", apLetterTextFont)("apLetterTextColor", apLetterTextColor);
    apiLetterBg.DescribeWithBorders(fields, "apiLetterBg");
    cpBg.Describe(fields, "cpBg");
    fields("cpWrongBgColor", cpWrongBgColor);
    cplBg.Describe(fields, "cplBg");
    fields("cplActiveBgColor", cplActiveBgColor)("cplFont", cplFont)("cplFontColor", cplFontColor)(
        "cplActiveFontColor", cplActiveFontColor)("cplLineColor", cplLineColor)("cplShuffleColor",
                                                                                cplShuffleColor);
}

void WordConnectData::SuitTexts() {
    // The copy is taken before cplBg is suited to its own text, so the active colour is matched
    // against the picture as loaded. The copy is then dropped, which is why its colour is carried
    // back.
    GamePicture active = cplBg;
    active.color = cplActiveBgColor;
    active.SuitText(cplActiveFontColor);
    cplActiveBgColor = active.color;
    cplBg.SuitText(cplFontColor);
    clueBg.SuitText(clueTextColor);
    apLetterBg.SuitText(apLetterTextColor);
}

void WordConnectData::Round::Describe(Fields& fields) {
    fields("clueText", clueText)("clueImgRes", clueImgRes)("answer", answer)("plusLetters", plusLetters);
}

std::u16string WordConnectData::Round::GetAnswer() const { return ToUtf16(answer); }

const std::u16string& WordConnectData::Round::GetAllLetters() {
    if (mAllLetters.empty()) Shuffle();
    return mAllLetters;
}

void WordConnectData::Round::Shuffle() {
    mAllLetters = GetAnswer();
    for (const std::string& letter : plusLetters) mAllLetters += ToUtf16(letter).substr(0, 1);
    // The cut comes before the mixing, while the extra letters still stand at the end, so they go
    // first: 5 answer letters and 9 extras make 14, and the last 2 extras are dropped.
    if (mAllLetters.size() > mostLetters) mAllLetters.resize(mostLetters);
    ::Shuffle(mAllLetters);
}
