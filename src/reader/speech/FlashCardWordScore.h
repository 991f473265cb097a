#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Text;

// How well something was said, by its percentage.
enum class ScoreBand { Bad, Average, Good };
inline ScoreBand GetScoreBand(int percent) {
    return percent < 33 ? ScoreBand::Bad : percent < 66 ? ScoreBand::Average : ScoreBand::Good;
}

struct ScoreColors {
    Color good{0, 1, 0, 1};
    Color average{0.5f, 0.5f, 0.5f, 1};
    Color bad{1, 0, 0, 1};

    void Describe(Fields& fields);
    Color Of(int percent) const;
};

// One word of a flash card, and how well it was said.
class FlashCardWordScore : public Component {
public:
    void Describe(Fields& fields) override;

    void Setup(const std::string& aText, int aScore);

private:
    Ref<Text> mTextWord;
    Ref<Text> mTextScore;
    bool mScoreUsesBrackets = true;
    ScoreColors mColors;
};
