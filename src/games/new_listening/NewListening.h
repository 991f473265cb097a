#pragma once

#include <optional>

#include "games/new_listening/NewListeningData.h"
#include "scene/Template.h"

// Says something in each round, and the child chooses the option that goes with it.
class NewListening : public BoardGame {
public:
    using Data = NewListeningData;

    void Describe(Fields& fields) override;

    void Stop() override;
    void Pause() override;
    void Resume() override;
    void GameOver(bool aVictory) override;  // with a rating by the answers
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    const Data& GetData() const { return *mData; }
    const DynamicResourceHandler& GetContent() const { return *mContent; }
    Template GetItemPrefab() const;
    void PlayItemSound(bool isShown);  // over those of the options before
    void OnAnswerSelected(int aRound, bool isRight);

protected:
    bool ReadData(const std::string& aJson) override;
    const BoardGameData* GetBoardData() const override { return mData ? &*mData : nullptr; }
    int GetRoundCount() const override { return mData ? static_cast<int>(mData->rounds.size()) : 0; }
    std::vector<std::string> GetResourcesToLoad() const override;
    void CreateDynamicContent(const DynamicResourceHandler& aResources) override;
    std::vector<Ref<BoardRound>> CreateRounds() override;
    bool IsWon() const override { return true; }  // who comes to the end

private:
    void SetAnimatorSpeed(float aSpeed);

    std::optional<Data> mData;
    const DynamicResourceHandler* mContent = nullptr;
    Template mRoundPrefab;
    std::vector<Template> mItemPrefabs;  // by type
    Ref<AudioEffect> mSoundIntro;
    Ref<AudioEffect> mSoundOutro;
    Ref<AudioEffect> mSoundIntroTypeImgText;
    Ref<AudioEffect> mSoundOutroTypeImgText;
};
