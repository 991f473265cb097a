/*
 * Reads the view's position in each frame and shows it by the handle's anchors, and sends presses
 * and drags back to the view as a new position. The bar keeps no value of its own, so the handle
 * moves only when OnFrame reads the view again. Lengths and places along the bar are shares of the
 * track.
 */
#include "ui/Scrollbar.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

void Scrollbar::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("view", mView)("handle", mHandle)("isVertical", mIsVertical)("minLength", mMinimumLength);
    fields.Value("value", &Scrollbar::GetValue).Operation("SetValue", &Scrollbar::SetValue);
}

float Scrollbar::GetValue() const {
    // Clamped because the view goes beyond 0 and 1 while it is pulled over an edge.
    return mView ? std::clamp(Along(mView->GetNormalizedPosition()), 0.0f, 1.0f) : 0;
}

void Scrollbar::SetValue(float value) {
    if (!mView) return;
    value = std::clamp(value, 0.0f, 1.0f);
    mIsVertical ? mView->SetVerticalPosition(value) : mView->SetHorizontalPosition(value);
}

// Expects a handle with a parent. GetHandleLength returns 1 without a handle, and the pointer
// methods stop at that before they come here.
const RectTransform& Scrollbar::GetTrack() const { return mHandle->GetObject().GetParent()->GetRect(); }

float Scrollbar::GetHandleLength() const {
    if (!mView || !mHandle || !mView->GetViewport()) return 1;
    const float seen = Along(mView->GetViewport()->GetSize());
    const float whole = Along(mView->GetContent()->GetSize());
    if (whole < seen + 1) return 1;
    // With 400 of 1600 units seen the share is 0.25. With 400 of 8000 it would be 0.05, but on a
    // track of 400 the minimum of 64 makes it 0.16.
    return std::min(1.0f,
                    std::max(seen / whole, mMinimumLength / std::max(1.0f, Along(GetTrack().GetSize()))));
}

float Scrollbar::FindOnTrack(Vec2 position) const {
    const Rect track = GetTrack().GetLocalRect();
    // Below 0 or above 1 for a pointer beyond the track's ends; SetValue clamps what comes of it.
    return Along(GetTrack().ToLocal(position) - track.Position()) / Along(track.Size());
}

void Scrollbar::OnPointerDown(const PointerEvent& event) {
    const float length = GetHandleLength();
    if (length >= 1) return;
    mGrabOffset = FindOnTrack(event.position) - GetValue() * (1 - length);
    // A press beside the handle brings its middle to the pointer. With length 0.25 and value 0.5
    // the handle starts at 0.375, so a press at 0.8 gives 0.425, which is beyond it, and 0.125 is
    // used instead.
    if (mGrabOffset < 0 || mGrabOffset > length) mGrabOffset = length / 2;
    OnDrag(event);
}

void Scrollbar::OnDrag(const PointerEvent& event) {
    const float length = GetHandleLength();
    // The handle's start can only travel over 1 - length, which is 0 when all fits, hence the
    // test.
    if (length < 1) SetValue((FindOnTrack(event.position) - mGrabOffset) / (1 - length));
}

void Scrollbar::OnFrame() {
    if (!mHandle) return;
    const float length = GetHandleLength();
    const float start = GetValue() * (1 - length);
    mHandle->GetObject().SetActive(length < 1);
    mIsVertical ? mHandle->SetAnchors({0, start}, {1, start + length})
                : mHandle->SetAnchors({start, 0}, {start + length, 1});
}

REGISTER_COMPONENT(Scrollbar);
