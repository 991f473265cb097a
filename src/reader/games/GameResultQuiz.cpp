/*
 * Fills the result window with a row for each answer of a quiz and counts the correct ones. The
 * base's Load runs first and sets up everything else. The rows are copies of a template, kept in
 * mItems until the next Load or until the window is disabled.
 */
#include "reader/games/GameResultQuiz.h"

#include <algorithm>

#include "book_runtime/player/Page.h"
#include "games/quiz/ItemQuizResult.h"
#include "games/quiz/Quiz.h"
#include "reader/games/GameText.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "text/Text.h"

REGISTER_COMPONENT(GameResultQuiz);

void GameResultQuiz::Describe(Fields& fields) {
    GameResult::Describe(fields);
    fields("itemTemplate", mItemPrefab)("itemRoot", mItemRoot);
}

void GameResultQuiz::Load(Page* aPage) {
    GameResult::Load(aPage);
    // Done before the cast, so that a page without a quiz shows no rows of an earlier one.
    ClearItems();
    const auto* quiz = dynamic_cast<const Quiz*>(aPage->GetGame());
    if (!quiz) return;
    const std::vector<Quiz::Answer>& answers = quiz->GetAnswers();
    for (const Quiz::Answer& answer : answers) {
        auto* row = SceneObject::Copy(mItemPrefab, mItemRoot.Get()).Get<ItemQuizResult>();
        row->Setup(answer.iscorrect, answer.question, answer.useranswer, answer.correctanswer,
                   GameText::IsRightToLeft(*aPage));
        row->ShowPictures(answer.userPicture, answer.correctPicture);
        mItems.emplace_back(row);
    }
    const auto correct = std::ranges::count_if(answers, &Quiz::Answer::iscorrect);
    // Replaces the base's score text: 3 correct among 5 answers give "3/5".
    mTextResult->SetText(std::to_string(correct) + "/" + std::to_string(answers.size()));
}

void GameResultQuiz::ClearItems() { Parts::DestroyAll(mItems); }
