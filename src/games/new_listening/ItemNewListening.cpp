/*
 * Shows one option of a round and reports a press on it. A click sets the touch trigger and raises
 * EventClicked with the option itself; the listener judges it and calls ShowResult, and HideResult
 * later sends the mark away. Parts that a template leaves out are skipped, so the same component
 * can serve pictures, texts or both.
 */
#include "games/new_listening/ItemNewListening.h"

#include "animation/Animator.h"
#include "draw/Image.h"
#include "games/common/GameContent.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ItemNewListening);

void ItemNewListening::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("button", mButton)("animator", mAnimator)("image", mImage)("textBox", mTextBox)("text", mText)(
        "goodMark", mResultGood)("badMark", mResultBad)("ground", mGround)("darkGround", mDarkGround);
}

void ItemNewListening::OnCreate() {
    if (!mButton) mButton = GetObject().Get<Button>();
    if (!mAnimator) mAnimator = GetObject().Get<Animator>();
    if (mButton) mButton->onClick.Add(this, &ItemNewListening::OnClick);
    // Stays off until the round has brought in its options, so that no click counts while they
    // still appear.
    SetInteractable(false);
}

void ItemNewListening::OnClick() {
    SetTrigger("touch");
    EventClicked(this);
}

void ItemNewListening::SetTrigger(const std::string& aName) {
    if (mAnimator) mAnimator->SetTrigger(aName);
}

bool ItemNewListening::IsInteractable() const { return mButton && mButton->IsInteractable(); }

void ItemNewListening::SetInteractable(bool isInteractable) {
    if (mButton) mButton->SetInteractable(isInteractable);
}

void ItemNewListening::ShowResult(bool isGood) {
    if (mResultGood) mResultGood->SetActive(isGood);
    if (mResultBad) mResultBad->SetActive(!isGood);
}

void ItemNewListening::HideResult() {
    for (const auto& mark : {mResultGood, mResultBad}) {
        // Only a mark that is showing gets the trigger; the one that ShowResult switched off is
        // left alone.
        auto* animator = mark && mark->IsActive() ? mark->Get<Animator>() : nullptr;
        if (animator) animator->SetTrigger("hide");
    }
}

void ItemNewListening::AdjustResult(Vec2 aOffset, float aScale) {
    for (const auto& mark : {mResultGood, mResultBad}) {
        if (!mark) continue;
        RectTransform& rect = mark->GetRect();
        // Added to the present place, so a second call would move the marks again, while the scale
        // is set outright.
        rect.SetAnchoredPosition(rect.GetAnchoredPosition() + aOffset);
        rect.SetScale({aScale, aScale});
    }
}

void ItemNewListening::SetTextPadding(Vec2 aPadding) {
    if (mText) mText->GetRect().SetOffsets(aPadding, -aPadding);
}

void ItemNewListening::ShowGroundFor(Color aTextColor) {
    // A light text gets the dark ground, any other the normal one, and the unused ground is
    // switched off.
    const bool isLight = IsLight(aTextColor);
    if (mGround) mGround->SetActive(!isLight);
    if (mDarkGround) mDarkGround->SetActive(isLight);
}
