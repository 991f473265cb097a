#pragma once

#include "data_model/Record.h"
#include "data_model/catalogue/AssessmentQuestion.h"

// The rules of one placement test. The first answer moves the level by one; after that three right answers
// in a row raise it and two wrong ones lower it, until it has settled.
class PlacementRun {
public:
    using Bank = Records<Model::AssessmentQuestion>;

    static constexpr int lowestLevel = 1;
    static constexpr int highestLevel = 9;

    struct Limits {
        int maxLevelStabilize = 6;  // answers without a change of level
        int questionCountAllowed = 30;
    };

    // Whether it can supply ten questions on each level, of which listening ones may count twice.
    static bool IsComplete(const Bank& bank);
    static int GetStartLevel(std::optional<int> age) { return age && *age <= 6 ? 2 : 5; }

    PlacementRun(Bank bank, int startLevel, Limits limits);

    int GetLevel() const { return mLevel; }
    const Record<Model::AssessmentQuestion>& GetQuestion() const { return mQuestion; }  // none at the end

    void Answer(int option);  // from 0

private:
    void MoveLevel(bool isRight);
    void ChangeLevel(int step);
    Record<Model::AssessmentQuestion> DrawQuestion();

    Bank mUnseen;
    Limits mLimits;
    Record<Model::AssessmentQuestion> mQuestion;
    int mLevel;
    int mAnswerCount = 0;
    int mGoodAnswersCount = 0;  // in a row, like the bad ones
    int mBadAnswersCount = 0;
    int mLevelStabilize = 0;
};
