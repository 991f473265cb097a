#pragma once

#include "games/new_listening/ItemNewListening.h"
#include "games/new_listening/NewListening.h"

class LayoutGroup;

// One round: its options appear one after the other, its sound is heard, and after the answer they go again.
class NewListeningRound : public BoardRound {
public:
    void Describe(Fields& fields) override;

    void Init(NewListening& aGame, int aIndex);
    void Show(bool isFirst) override;
    void FitRoom() override { CalculateSize(); }
    void OnButtonPlayAudioClicked();

private:
    using Data = NewListeningData;

    void AddLayout();
    void AddContentPicture();
    void LoadOption(const Data::Option& aOption, int aNumber);
    void LoadText(ItemNewListening& aItem, const std::string& aText) const;
    void CalculateSize();
    Routine Run();
    void SetInteractable(bool isInteractable);
    void OnAnswerSelected(ItemNewListening* aItem);

    Ref<NewListening> mGame;
    int mIndex = 0;
    int mCorrectAnswerIndex = 0;  // in the order shown
    std::vector<Ref<ItemNewListening>> mItems;
    bool mIsAnswered = false;

    // Of the template
    Ref<SceneObject> mContent;  // holds the options and the picture behind them
    Ref<SceneObject> mItemRoot;
    Ref<Image> mContentImage;
    Ref<Animator> mContentAnimator;
    Ref<Button> mButtonPlayAudio;
    Ref<Animator> mButtonAnimator;
    Ref<AudioEffect> mSoundCurrentRound;
};
