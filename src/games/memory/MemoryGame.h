#pragma once

#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"

class AudioEffect;
class CardLayer;
class Layer;

// Pairs of cards, face down. Two that match stay face up, others turn back after a while.
class MemoryGame : public Game {
public:
    struct Pair {
        std::string layer1;
        std::string layer2;

        void Describe(Fields& fields);
    };
    struct Data {
        std::vector<Pair> pairs;
        std::string effectflip;
        std::string effectsuccess;
        std::string effectfailed;

        void Describe(Fields& fields);
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Play() override;
    void Stop() override;

    bool HasScore() const override { return true; }
    std::optional<Score> GetScore() const override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnFrame() override;

private:
    void AddPair(const Pair& aPair);
    void OnCardClicked(Layer* aCard);
    void OnCardFrontVisible(Layer* aCard);
    void ForgetCards();
    void CheckForGameEnd();
    int GetPairCount() const { return static_cast<int>(mItems.size() / 2); }

    std::vector<Ref<CardLayer>> mItems;
    std::vector<Ref<CardLayer>> mInteractedLayers;  // turned face up and not found yet, at most two
    Ref<AudioEffect> mEffectFlipCard;
    Ref<AudioEffect> mEffectPairFound;
    Ref<AudioEffect> mEffectFailed;
    int mScore = 0;
    double mLastFlipTime = 0;
    int mSuccessCount = 0;  // of all plays of this page
};
