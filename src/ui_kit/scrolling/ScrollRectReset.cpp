/*
 * Sets a scroll view back to its default position when it is enabled with another subject, or with
 * none, and whenever ResetMe is called.
 */
#include "ui_kit/scrolling/ScrollRectReset.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(ScrollRectReset);

void ScrollRectReset::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("scrollRect", mScrollRect)("subject", mSubject);
    fields("defaultHorizontalPos", mDefautHorizontalPos)("defaultVerticalPos", mDefaultVerticalPos);
    fields.Operation("ResetMe", &ScrollRectReset::ResetMe);
}

void ScrollRectReset::OnEnable() {
    const std::string shown = mSubject ? mSubject->GetValue() : "";
    // An empty value resets without being remembered: after "a", "" and "a" again, the last one
    // keeps the position.
    if (shown.empty() || std::exchange(mShown, shown) != shown) ResetMe();
}

void ScrollRectReset::ResetMe() {
    if (!mScrollRect) mScrollRect = GetObject().Get<ScrollView>();
    if (!mScrollRect) return;
    // Otherwise a glide still under way would carry the view off the position set below.
    mScrollRect->StopMovement();
    if (mScrollRect->isHorizontal) mScrollRect->SetHorizontalPosition(mDefautHorizontalPos);
    if (mScrollRect->isVertical) mScrollRect->SetVerticalPosition(mDefaultVerticalPos);
}
