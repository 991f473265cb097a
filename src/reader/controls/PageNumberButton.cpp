/*
 * Shows a page's number in a strip, reports the page's index on a click, and marks the button of
 * the open page. Setup has to come before OnPageLoaded, which compares the open page with the
 * stored index.
 */
#include "reader/controls/PageNumberButton.h"

#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(PageNumberButton);

namespace {

constexpr float outerBorder = 2;

}  // namespace

void PageNumberButton::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("button", mButton)("text", mText)("imageActive", mImageActive);
    fields("overrideTextColor", mOverrideTextColor);
    fields("textColorNormal", mTextColorNormal)("textColorActive", mTextColorActive);
    fields("borderLeft", mBorderLeft)("borderRight", mBorderRight);
}

void PageNumberButton::OnCreate() {
    if (mButton) mButton->onClick.Add(this, &PageNumberButton::OnClick);
}

void PageNumberButton::Setup(int aIndex, bool aInteractable) {
    mPageIndex = aIndex;
    mIsInteractable = aInteractable;
    // Indices start at 0 and the numbers at 1.
    mText->SetText(std::to_string(aIndex + 1));
    mButton->SetInteractable(aInteractable);
}

// The strip's ends get a border of their own width; a strip of a single button needs both calls.
void PageNumberButton::SetFirst() { mBorderLeft->SetWidth(outerBorder); }
void PageNumberButton::SetLast() { mBorderRight->SetWidth(outerBorder); }

void PageNumberButton::OnPageLoaded(int aIndex) {
    const bool isCurrent = aIndex == mPageIndex;
    // The open page can't be chosen again, and a button that was set up as not interactable stays
    // so whichever page opens.
    mButton->SetInteractable(mIsInteractable && !isCurrent);
    Parts::Show(mImageActive, isCurrent);
    if (mOverrideTextColor) mText->SetColor(isCurrent ? mTextColorActive : mTextColorNormal);
}
