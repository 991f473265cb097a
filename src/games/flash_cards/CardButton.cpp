/*
 * Shows and hides one optional layer with animations. With a hide animation, Hide starts it and
 * sets mIsHiding, and OnAnimationEnd switches the layer off later. Show clears that flag, so a
 * hide animation that ends late can't take away a button that is wanted again.
 */
#include "games/flash_cards/CardButton.h"

void CardButton::Load(Layer* aLayer, std::string aShowAnimation, std::string aHideAnimation) {
    mLayer = aLayer;
    mShowAnimation = std::move(aShowAnimation);
    mHideAnimation = std::move(aHideAnimation);
    if (mLayer) mLayer->EventAnimationEnd.Add(this, &CardButton::OnAnimationEnd);
}

void CardButton::Show() {
    if (!mLayer) return;
    mIsHiding = false;
    mLayer->SetActive(true);
    mLayer->PlayAnimation(mShowAnimation, 0, 1, false);
}

void CardButton::Hide() {
    if (!mLayer) return;
    if (!mLayer->HasAnimation(mHideAnimation)) return HideAtOnce();
    mLayer->PlayAnimation(mHideAnimation, 0, 1, false);
    mIsHiding = true;  // the animation before it has ended by now
}

void CardButton::HideAtOnce() {
    mIsHiding = false;
    if (mLayer) mLayer->SetActive(false);
}

void CardButton::OnAnimationEnd(Layer*, std::string aGuid) {
    if (mIsHiding && aGuid == mHideAnimation) HideAtOnce();
}
