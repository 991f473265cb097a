/*
 * Picks the questions of a placement test and moves its level by the answers. The constructor
 * draws the first question; each Answer then counts, moves the level and draws again, in that
 * order, so that the next question suits the new level. A missing mQuestion marks the end.
 */
#include "assessments/placement/PlacementRun.h"

#include <algorithm>
#include <cstdlib>

#include "base/Shuffle.h"

bool PlacementRun::IsComplete(const Bank& bank) {
    for (int level = lowestLevel; level <= highestLevel; ++level) {
        const auto count = [&](const char* skill) {
            return static_cast<int>(std::ranges::count_if(bank, [&](const auto& question) {
                return question->level == level && question->skill == skill;
            }));
        };
        const int listening = count("listening");
        // Three reading, three grammar and two listening questions give 8 + 2 = 10, which is
        // enough; with one listening question it is 7 + 1 = 8, which is not.
        const int drawn =
            std::min(count("reading"), 3) + std::min(count("grammar"), 3) + std::min(listening, 3);
        if (drawn + listening < 10) return false;
    }
    return true;
}

PlacementRun::PlacementRun(Bank bank, int startLevel, Limits limits)
    : mUnseen(std::move(bank)), mLimits(limits), mLevel(startLevel) {
    std::erase_if(mUnseen, [](const auto& question) { return question->options.size() < 2; });
    // Among equally good questions DrawQuestion takes the first, so this shuffle is what varies
    // them.
    Shuffle(mUnseen);
    mQuestion = DrawQuestion();
}

void PlacementRun::Answer(int option) {
    if (!mQuestion) return;
    ++mAnswerCount;
    // Options count from 0 but correctAnswer from 1, so option 2 is right when correctAnswer is 3.
    MoveLevel(option + 1 == mQuestion->correctAnswer);
    const bool isOver =
        mAnswerCount >= mLimits.questionCountAllowed || mLevelStabilize >= mLimits.maxLevelStabilize;
    mQuestion = isOver ? nullptr : DrawQuestion();
}

void PlacementRun::MoveLevel(bool isRight) {
    if (mAnswerCount == 1) return ChangeLevel(isRight ? 1 : -1);

    mGoodAnswersCount = isRight ? mGoodAnswersCount + 1 : 0;
    mBadAnswersCount = isRight ? 0 : mBadAnswersCount + 1;
    // On the highest level a third right answer changes nothing and counts towards settling
    // instead, as does a second wrong one on the lowest.
    if (mGoodAnswersCount == 3 && mLevel < highestLevel) return ChangeLevel(1);
    if (mBadAnswersCount == 2 && mLevel > lowestLevel) return ChangeLevel(-1);
    ++mLevelStabilize;
}

void PlacementRun::ChangeLevel(int step) {
    mLevel = std::clamp(mLevel + step, lowestLevel, highestLevel);
    mGoodAnswersCount = mBadAnswersCount = mLevelStabilize = 0;
}

// Of the nearest level that has any left; each skill is as likely, but a test doesn't begin with listening.
Record<Model::AssessmentQuestion> PlacementRun::DrawQuestion() {
    std::vector<Model::Text> skills{"reading", "grammar"};
    if (mAnswerCount > 0) skills.emplace_back("listening");
    Shuffle(skills);

    // Distance in level comes before skill: from level 5, a question of level 4 beats one of level
    // 7. A skill that isn't listed ranks last, so listening can still open a test if the nearest
    // level has nothing else.
    const auto best = std::ranges::min_element(mUnseen, {}, [&](const auto& question) {
        return std::pair(std::abs(std::int64_t{question->level} - mLevel),
                         std::ranges::find(skills, question->skill) - skills.begin());
    });
    if (best == mUnseen.end()) return nullptr;
    auto question = std::move(*best);
    mUnseen.erase(best);
    return question;
}
