#pragma once

#include "reader/games/GameResult.h"
#include "scene/Template.h"

class ItemQuizResult;

// How a quiz went, with a row for each question.
class GameResultQuiz : public GameResult {
public:
    void Describe(Fields& fields) override;

    void Load(Page* aPage) override;

protected:
    void OnDisable() override { ClearItems(); }
    void ClearItems();

    Ref<SceneObject> mItemRoot;
    std::vector<Ref<ItemQuizResult>> mItems;

private:
    Template mItemPrefab;
};
