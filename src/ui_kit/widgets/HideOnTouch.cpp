/*
 * Watches the pointer each frame: a press records whether it began inside the rectangle, and a
 * release decides whether to hide it. The frame of enabling is kept to tell the release that
 * opened the panel from later ones.
 */
#include "ui_kit/widgets/HideOnTouch.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(HideOnTouch);

void HideOnTouch::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("transform", mTransform)("ignoreWhenInside", mIgnoreWhenInside);
}

void HideOnTouch::OnCreate() {
    if (!mTransform) mTransform = &GetRect();
}

void HideOnTouch::OnEnable() { mShownFrame = Clock::GetFrame(); }

void HideOnTouch::OnFrame() {
    if (!mTransform || !(Pointer::IsPressedNow() || Pointer::IsReleasedNow())) return;
    const bool isInside = mTransform->Contains(Pointer::GetPosition());
    // Recorded before the release is looked at, as both can fall in the same frame.
    if (Pointer::IsPressedNow()) mWasInsideAtStart = isInside;
    // The release that has opened the panel doesn't close it again.
    if (!Pointer::IsReleasedNow() || Clock::GetFrame() == mShownFrame) return;
    // When touches inside are ignored, a drag from inside to outside, or the other way round,
    // leaves the panel open.
    if (!mIgnoreWhenInside || (!mWasInsideAtStart && !isInside)) mTransform->GetObject().SetActive(false);
}
