#pragma once

#include "scene/Component.h"

class Animator;
class Button;
class Image;
class Text;

// An option to choose: a picture, a text, or both, and the marks that say whether it was right.
class ItemNewListening : public Component {
public:
    void Describe(Fields& fields) override;

    void SetTrigger(const std::string& aName);
    bool IsInteractable() const;
    void SetInteractable(bool isInteractable);
    void ShowResult(bool isGood);
    void HideResult();
    void AdjustResult(Vec2 aOffset, float aScale);  // from the template's places

    Image* GetImage() const { return mImage.Get(); }
    Image* GetTextBox() const { return mTextBox.Get(); }  // behind the text
    Text* GetText() const { return mText.Get(); }
    void SetTextPadding(Vec2 aPadding);
    void ShowGroundFor(Color aTextColor);  // on which such a text can be read

    Event<ItemNewListening*> EventClicked;

protected:
    void OnCreate() override;

private:
    void OnClick();

    Ref<Button> mButton;
    Ref<Animator> mAnimator;
    Ref<Image> mImage;
    Ref<Image> mTextBox;
    Ref<Text> mText;
    Ref<SceneObject> mGround;
    Ref<SceneObject> mDarkGround;
    Ref<SceneObject> mResultGood;
    Ref<SceneObject> mResultBad;
};
