/*
 * Declares the game that makes one round of each sentence and holds the data and sounds its boards
 * and words use.
 */
#pragma once

#include <optional>

#include "games/unjumble/UnjumbleSentencesData.h"
#include "scene/Template.h"

// Puts the words of sentences into order. Words that form the right beginning stay locked in their places.
class UnjumbleSentences : public BoardGame {
public:
    using Data = UnjumbleSentencesData;

    void Describe(Fields& fields) override;

    // Valid only after ReadData has succeeded. Boards can rely on that, as CreateRounds makes none
    // without data.
    const Data& GetData() const { return *mData; }
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    Ref<AudioEffect> soundDragStartEffect;
    Ref<AudioEffect> soundSuccessEffect;

protected:
    bool ReadData(const std::string& aJson) override;
    const BoardGameData* GetBoardData() const override { return mData ? &*mData : nullptr; }
    int GetRoundCount() const override { return mData ? static_cast<int>(mData->sentences.size()) : 0; }
    std::vector<std::string> GetResourcesToLoad() const override;
    void CreateDynamicContent(const DynamicResourceHandler& aResources) override;
    std::vector<Ref<BoardRound>> CreateRounds() override;

private:
    // Empty until ReadData succeeds; until then the board data is null and the round count 0.
    std::optional<Data> mData;
    Template sentencePrefab;
    Template wordPrefab;
};
