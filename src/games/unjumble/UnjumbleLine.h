#pragma once

#include "base/Color.h"
#include "draw/Image.h"
#include "games/unjumble/SentenceLayout.h"
#include "scene/Template.h"

// The line below a row of words, which follows it.
class UnjumbleLine {
public:
    // Unseen until it fades in.
    UnjumbleLine(const Template& aTemplate, SceneObject& aBoard, const UnjumbleSentencesData& aData,
                 const SentenceLayout::Line& aPlace);

    void MoveTo(const SentenceLayout::Line& aPlace) { mTarget = aPlace; }
    void FadeIn();
    void FadeOut();
    void Advance(float aSeconds);
    void Destroy();

private:
    void ShowAt(Vec2 aCenter, Vec2 aSize);

    Ref<Image> mImage;
    Color mColor;
    Color mTargetColor;
    float mColorSpeed = 1;  // parts of the way in a second
    SentenceLayout::Line mTarget;
};
