#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class Button;
class CanvasGroup;
class Text;
class WordTooltipTemplate;

// A card with the meaning of a word that points at the word: from below where the word is in the upper half
// of this object's rectangle, else from above.
class WordTooltipWindow : public Component, public IPointerDownHandler, public IPointerClickHandler {
public:
    void Describe(Fields& fields) override;

    void Init(WordTooltipTemplate* aTooltip);
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void FadeIn(float aSeconds);
    void Place();

    Ref<Text> mTextWord;
    Ref<Text> mTextWordClass;
    Ref<Text> mTextExplanation;
    // The points of the card that can stand at the word.
    Ref<RectTransform> mAnchorTopLeft;
    Ref<RectTransform> mAnchorTopRight;
    Ref<RectTransform> mAnchorBottomLeft;
    Ref<RectTransform> mAnchorBottomRight;
    Ref<RectTransform> mPositioner;
    Ref<RectTransform> mWindow;
    // Drawn for the right side, and mirrored for the left.
    Ref<SceneObject> mBackgroundUp;
    Ref<SceneObject> mBackgroundDown;
    float mAlphaSpeed = 2;  // in a second
    float mAlpha = 0;
    Ref<CanvasGroup> mCanvasGroup;
    Ref<WordTooltipTemplate> mTooltip;
    Ref<Button> mTouched;  // behind the card, when the finger came down
};
