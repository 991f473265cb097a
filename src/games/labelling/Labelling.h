#pragma once

#include <optional>
#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"
#include "games/labelling/LabellingData.h"

class AudioEffect;
class Layer;

// A picture whose parts tell their names when they are touched. The play is won when all have been found.
class Labelling : public Game {
public:
    using Data = LabellingData;
    struct Item {
        Ref<Layer> mLayerNormal;
        Ref<Layer> mLayerActive;
        Ref<Layer> mLayerLabel;
        Ref<AudioEffect> mEffect;
        bool mCanBeActivated = true;
        bool mWasClicked = false;  // only the first touch counts
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Reset() override;
    void Play() override;

    bool HasScore() const override { return mData && mData->enablecounter; }
    std::optional<Score> GetScore() const override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnFrame() override;
    void OnDestroy() override;

    virtual bool HasWrongItems() const { return false; }
    int GetWrongAttempts() const { return mNumberOfWrongAtempts; }

private:
    void AddItem(const Data::Item& aData);
    void OnPressed(Layer* aLayer);
    void OnItemClicked(const Item& aItem);
    void OnAnimationFinished(Layer* aLabel, std::string aGuid);
    void ShowItem(const Item& aItem);
    void HideLabel(Layer& aLabel);

    std::optional<Data> mData;
    std::vector<Item> mItems;
    std::vector<Ref<Layer>> mLeavingLabels;
    std::optional<float> mDelayTime;  // seconds until the last sound is over and with it the game
    int mNumberOfWrongAtempts = 0;    // of all plays of this page, since children often start again
};

// With parts among them that aren't asked for.
class LabellingWithWrong : public Labelling {
public:
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    bool HasWrongItems() const override { return true; }
};
