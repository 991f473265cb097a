#pragma once

#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"

class Layer;
class WrapLayout;

// A sentence is built from words, which line up in an area of the page. Once it is complete, either its order
// is right or all words go back.
class WordOrdering : public Game {
public:
    struct Data {
        // One position of the sentence, and the words that it accepts.
        struct Item {
            std::string guid;
            std::string alt1;
            std::string alt2;

            void Describe(Fields& fields);
        };

        std::string target;              // the area
        std::vector<std::string> items;  // older books know one word for each position
        std::vector<Item> itemsnew;
        int alignment = 0;  // an `Align`
        std::string effectdrop;
        std::string effectfailed;
        std::string effectsuccess;
        float spacingx = 0;
        float spacingy = 0;
        std::string animitemfailed;

        void Describe(Fields& fields);
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Stop() override;
    void GameOver(bool aVictory) override;
    bool IsSpeaking() const override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnFrame() override { PollLoading(); }
    void OnDestroy() override;
    void Begin() override;

private:
    void ReadItems();
    void AddWord(Layer& aLayer);
    void SetUpLayout();

    void OnLayerDragStart(Layer* aLayer);
    void OnLayerInPlace(Layer* aLayer);
    void OnLayerDropped(Layer* aLayer);
    void Check();
    bool IsInOrder() const;
    bool IsRightToLeft() const;

    void TakeOut(Layer& aLayer);
    void SendBack(Layer& aLayer);
    void SendAllBack();
    void ShowFailure(Layer& aLayer) const;
    int FindWord(const Layer* aLayer) const;
    int GetWordCount() const { return static_cast<int>(mLayers.size()); }

    Data mData;
    Ref<Layer> mTarget;
    std::vector<Ref<Layer>> mLayers;          // all words
    std::vector<std::string> mLayersInPlace;  // in the order in which they were placed
    Ref<WrapLayout> mLayout;
    Ref<AudioEffect> mEffectDrop;
    Ref<AudioEffect> mEffectFailed;
    Ref<AudioEffect> mEffectSuccess;
    int mStepCount = 0;  // of all plays of this page
};
