#pragma once

#include <map>
#include <optional>

#include "games/word_connect/WordConnectData.h"
#include "scene/Template.h"

// Spells words by drawing a line from letter to letter on a wheel. Each round has a clue, in words and
// perhaps a picture, and a row of slots that shows the letters chosen.
class WordConnect : public BoardGame {
public:
    using Data = WordConnectData;

    void Describe(Fields& fields) override;

    const Data& GetData() const { return *mData; }
    // None when the picture could not be loaded.
    std::shared_ptr<Sprite> GetClueImgSprite(const std::string& aGuid) const;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    Ref<AudioEffect> soundShuffleEffect;
    Ref<AudioEffect> soundButtonEffect;
    Ref<AudioEffect> soundZoomEffect;

protected:
    bool ReadData(const std::string& aJson) override;
    const BoardGameData* GetBoardData() const override { return mData ? &*mData : nullptr; }
    int GetRoundCount() const override { return mData ? static_cast<int>(mData->rounds.size()) : 0; }
    std::vector<std::string> GetResourcesToLoad() const override;
    void CreateDynamicContent(const DynamicResourceHandler& aResources) override;
    std::vector<Ref<BoardRound>> CreateRounds() override;

private:
    std::optional<Data> mData;
    Template roundPrefab;
    std::map<std::string, std::shared_ptr<Sprite>> clueImgSprites;  // by guid
};
