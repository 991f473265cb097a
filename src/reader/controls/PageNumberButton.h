#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Button;
class Text;

// A page's number in a strip of such buttons, the same for stories and games.
class PageNumberButton : public Component {
public:
    void Describe(Fields& fields) override;

    void Setup(int aIndex, bool aInteractable);
    void SetFirst();
    void SetLast();
    void OnPageLoaded(int aIndex);
    Event<int> EventClicked;  // with the page's index

private:
    void OnCreate() override;
    void OnClick() { EventClicked(mPageIndex); }

    Ref<Button> mButton;
    Ref<Text> mText;
    Ref<SceneObject> mImageActive;
    bool mOverrideTextColor = false;
    Color mTextColorNormal{1, 1, 1, 1};
    Color mTextColorActive{0, 0, 0, 1};
    Ref<RectTransform> mBorderLeft;
    Ref<RectTransform> mBorderRight;
    int mPageIndex = 0;
    bool mIsInteractable = true;
};
