#pragma once

#include <optional>
#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"
#include "games/listening/ListeningData.h"

class AudioEffect;
class Layer;

// Plays sounds, one after the other, and asks which of a few layers fits each of them.
class Listening : public Game {
public:
    using Data = ListeningData;
    struct Item {
        Ref<Layer> mSymbol;
        std::vector<Ref<Layer>> mOptions;
        std::vector<Ref<Layer>> mResults;
        Ref<AudioEffect> mEffect;
        int validanswer = 0;
    };
    struct Answer {
        bool iscorrect = false;
        int answerindex = 0;
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Reset() override;
    void Play() override;
    void GameOver(bool aVictory) override;

    std::optional<Score> GetScore() const override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    Item CreateItem(const Data::Item& aData);
    Layer* FindLayer(const std::string& aGuid);  // and follows its touches and animations
    void OnPressed(Layer* aLayer);
    void OnAnimationEnd(Layer* aLayer, std::string aGuid);
    void OnAnimationLooped(Layer* aLayer, std::string);
    void ChooseOption(int aOption);
    void ForgetAnswers();  // and the step to the next item that the last one began

    void ShowFirst();
    void ShowNextItem();
    void ShowSymbol();
    void ShowOptions();
    // Takes a layer off the page, with this animation if it has it. Answers whether it is gone already.
    bool Leave(Layer& aLayer, const std::string& aAnimation);

    Data mData;
    Ref<Layer> mLayerButton;
    Ref<AudioEffect> mAudioGoodAnswer;
    Ref<AudioEffect> mAudioBadAnswer;
    std::vector<Item> mItems;
    int mCurrentIndex = 0;
    bool mOptionClicked = false;  // and the next item isn't there yet
    std::vector<Answer> mAnswers;
    Ref<Layer> mResult;               // on show, with an animation that ends it
    std::optional<float> mResultEnd;  // on the page's clock
    Ref<Layer> mLeavingSymbol;
    std::vector<Ref<Layer>> mLeavingOptions;

    // Of all plays of this page, since children often start again.
    int mCorrectAnswerCount = 0;
    int mWrongAnswerCount = 0;
};
