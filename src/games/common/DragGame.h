#pragma once

#include <optional>
#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"

class AudioEffect;
class Layer;
namespace Xml {
enum class LayerEventType;
}

// Base of the games in which the child drags layers of the page to where they belong. The layers do the
// dragging; the game counts, and ends when the last one lies in its place and no layer's own sound is heard
// any more.
class DragGame : public Game {
public:
    void Reset() override;
    void Stop() override;
    void GameOver(bool aVictory) override;

    bool HasScore() const override { return true; }
    std::optional<Score> GetScore() const override { return Score{mScore, GetItemCount()}; }

protected:
    void OnFrame() override;
    void Begin() override;

    void AddItem(Layer& aItem, Layer& aTarget, Layer* aToShow = nullptr);
    // For targets that take one item only.
    void AddPair(const std::string& aItem, const std::string& aTarget, const std::string& aToShow = {});
    void FindSounds(const std::string& aSuccess, const std::string& aFailed);
    int GetItemCount() const { return static_cast<int>(mItems.size()); }
    int FindItem(const Layer& aLayer) const;
    Layer* GetItem(int aIndex) const { return mItems.at(static_cast<std::size_t>(aIndex)).layer.Get(); }
    void HideLayersToShow() const;

    virtual void OnItemDragSuccess(Layer* aItem);
    virtual void OnItemDragFailed(Layer* aItem);
    void CountFailure();
    // What becomes of an item that lies in its place.
    virtual void PutAway(Layer& aItem) = 0;
    virtual bool IsComplete(const Layer& aLastItem) const;
    // Puts an item back to where the page has it.
    virtual void Return(Layer& aItem);

    // The choices that books have for `PutAway`.
    static void HideAfterSuccess(int aChoice, Layer& aItem);
    // Stops what the other items say when they are taken, or when they have landed.
    void SilenceOthers(const Layer& aItem, Xml::LayerEventType aType) const;

    // The result of this play, as the kind that has these counts.
    template <class Result>
    std::shared_ptr<Result> CreateResult(int aNumberOfElements) const {
        auto result = std::make_shared<Result>(*Game::GetGamePlayResult());
        result->mNumberOfElements = aNumberOfElements;
        result->mNumberOfCorrectAttempts = mSuccessCount;
        result->mNumberOfWrongAttempts = mFailedCount;
        return result;
    }

private:
    struct Item {
        Ref<Layer> layer;
        Ref<Layer> toShow;
    };

    void OnItemDragStart(Layer* aItem);
    std::vector<AudioEffect*> GetSounds(const Layer& aItem, Xml::LayerEventType aType) const;
    bool IsAnyItemHeard() const;

    std::vector<Item> mItems;
    int mScore = 0;
    Ref<AudioEffect> mEffectSuccess;
    Ref<AudioEffect> mEffectFailed;
    bool mGameOverProcessing = false;
    bool mGameOverVictory = false;
    // Of all plays of this page, since children often start again.
    int mSuccessCount = 0;
    int mFailedCount = 0;
};
