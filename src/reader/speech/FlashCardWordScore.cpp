/*
 * Writes a word and its percentage, and colours the figure by the band that GetScoreBand finds.
 * The score has to arrive as a finished percentage, since nothing here rescales it.
 */
#include "reader/speech/FlashCardWordScore.h"

#include "scene/ComponentType.h"
#include "text/Text.h"

REGISTER_COMPONENT(FlashCardWordScore);

void ScoreColors::Describe(Fields& fields) { fields("good", good)("average", average)("bad", bad); }

// A limit belongs to the band above it: 32 is bad, 33 average, 65 average and 66 good.
Color ScoreColors::Of(int percent) const {
    const ScoreBand band = GetScoreBand(percent);
    return band == ScoreBand::Good ? good : band == ScoreBand::Average ? average : bad;
}

void FlashCardWordScore::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("textWord", mTextWord)("textScore", mTextScore);
    fields("scoreUsesBrackets", mScoreUsesBrackets)("colors", mColors);
}

void FlashCardWordScore::Setup(const std::string& aText, int aScore) {
    const std::string percent = std::to_string(aScore) + "%";
    mTextWord->SetText(aText);
    mTextScore->SetText(mScoreUsesBrackets ? "(" + percent + ")" : percent);
    mTextScore->SetColor(mColors.Of(aScore));
}
