/*
 * Draws the line under a row of words, and moves and fades it. The constructor puts a hidden copy
 * of a template on the board, FadeIn and FadeOut set a target colour, and Advance brings colour,
 * place and size nearer to their targets as time passes.
 */
#include "games/unjumble/UnjumbleLine.h"

#include "games/common/MixColors.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

constexpr float moveSpeed = 20;
constexpr float fadeOutSpeed = 10;

float GetPart(float speed, float seconds) { return std::clamp(speed * seconds, 0.0f, 1.0f); }

}  // namespace

UnjumbleLine::UnjumbleLine(const Template& aTemplate, SceneObject& aBoard, const UnjumbleSentencesData& aData,
                           const SentenceLayout::Line& aPlace)
    : mColor(aData.lineColor), mTarget(aPlace) {
    SceneObject& object = SceneObject::Copy(aTemplate, &aBoard);
    object.SetSiblingIndex(0);
    object.SetActive(false);
    mImage = object.Get<Image>();
    if (const auto& pattern = aData.linePatternImgSprite; pattern && aData.lineHeight > 0) {
        mImage->SetType(Image::Type::Tiled);
        // Makes a tile as high as the line: a texture 32 high and a line of 8 give a factor of 4.
        mImage->SetPixelsPerUnitFactor(static_cast<float>(pattern->texture->GetHeight()) / aData.lineHeight);
        mImage->SetSprite(pattern);
        mImage->SetRadius(0);
    }
    ShowAt(aPlace.underlineCenter, aPlace.underlineSize);
}

void UnjumbleLine::FadeIn() {
    mImage->GetObject().SetActive(true);
    mImage->SetColor(mColor.WithAlpha(0));
    mTargetColor = mColor;
}

void UnjumbleLine::FadeOut() {
    mTargetColor = mColor.WithAlpha(0);
    mColorSpeed = fadeOutSpeed;
}

void UnjumbleLine::Advance(float aSeconds) {
    if (!mImage->GetObject().IsActive()) return;
    // Each step covers a part of what is left, so the change starts fast and ends slowly. At speed
    // 20, 0.02 s cover 0.4 of it; from 0.05 s on, the clamp lands on the target and not beyond.
    mImage->SetColor(MixColors(mImage->GetColor(), mTargetColor, GetPart(mColorSpeed, aSeconds)));
    const RectTransform& rect = mImage->GetRect();
    const float part = GetPart(moveSpeed, aSeconds);
    ShowAt(rect.GetLocalPosition() + (mTarget.underlineCenter - rect.GetLocalPosition()) * part,
           rect.GetSize() + (mTarget.underlineSize - rect.GetSize()) * part);
}

void UnjumbleLine::ShowAt(Vec2 aCenter, Vec2 aSize) {
    mImage->GetRect().SetSize(aSize);
    mImage->GetRect().SetLocalPosition(aCenter);
}

void UnjumbleLine::Destroy() { mImage->GetObject().Destroy(); }
