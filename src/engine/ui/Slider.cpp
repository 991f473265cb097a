/*
 * Turns the pointer's place on a track into a value between two limits, and shows it by the
 * anchors of a fill and a handle. From the press on, OnFrame makes the value follow the pointer,
 * and OnPointerUp does so a last time. If a drag turns out to be for a scroll view around it, the
 * value from before the press returns and the drag's events go to that view until OnEndDrag.
 */
#include "ui/Slider.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

void Slider::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields("minValue", mMinimum)("maxValue", mMaximum)("value", mValue)("isWhole", mIsWhole);
    fields("direction", mDirection)("fill", mFill)("handle", mHandle)("onValueChanged", onValueChanged);
    fields.Operation("SetValue", &Slider::SetValue);
    fields.Operation("SetValueSilently", &Slider::SetValueSilently);
}

void Slider::SetLimits(float minimum, float maximum) {
    mMinimum = minimum;
    mMaximum = std::max(minimum, maximum);
    Set(mValue, true);
    // Needed even if the value stays, because Set then returns early: 5 moves from the middle to a
    // quarter when the limits change from 0 and 10 to 0 and 20.
    ShowValue();
}

float Slider::GetNormalizedValue() const {
    const float range = mMaximum - mMinimum;
    return range > 0 ? (mValue - mMinimum) / range : 0;
}

void Slider::Set(float value, bool notifies) {
    if (mIsWhole) value = std::nearbyint(value);
    // Clamped after rounding, so a limit that isn't whole still holds: 2.6 becomes 3 and then 2.5
    // if that is the maximum. The inner max keeps the range valid when the fields hold a maximum
    // below the minimum.
    value = std::clamp(value, mMinimum, std::max(mMinimum, mMaximum));
    if (value == mValue) return;
    mValue = value;
    // Shown before the event, so listeners find the handle in its new place.
    ShowValue();
    if (notifies) onValueChanged(value);
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    // Kept before Follow changes the value, as OnPointerUp and OnBeginDrag may have to return to
    // it.
    mPressedValue = mValue;
    const bool isOnHandle = mHandle && mHandle->Contains(event.position);
    const float middle = IsReversed() ? 1 - GetNormalizedValue() : GetNormalizedValue();
    // A handle held beside its middle must not jump: at 0.5, a press at 0.53 gives an offset of
    // -0.03. A press elsewhere brings the handle to the pointer.
    mGrabOffset = isOnHandle ? middle - FindOnTrack(event.position) : 0;
    Follow(event.position);
}

// With the finger still down, it has only stopped a list.
bool Slider::IsMeant() const { return !mOuterView && !Pointer::IsDown(); }

void Slider::OnPointerUp(const PointerEvent& event) {
    Selectable::OnPointerUp(event);
    // OnBeginDrag has already put the old value back.
    if (mOuterView) return;
    Pointer::IsDown() ? SetValue(mPressedValue) : Follow(event.position);
}

void Slider::OnBeginDrag(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    // True for a sideways drag on an upright slider and for an upright drag on a level one.
    const bool isAcross = IsUpright() != (std::abs(way.y) > std::abs(way.x));
    const bool isForList = isAcross || !event.pressed;  // the press has only stopped it
    mOuterView = isForList ? ScrollView::FindAround(GetObject()) : nullptr;
    // With no running view around it, the slider keeps even a drag across its direction.
    if (!mOuterView) return;
    // OnFrame has followed the pointer since the press, so that change is undone before the list
    // takes over.
    SetValue(mPressedValue);
    mOuterView->OnBeginDrag(event);
}

void Slider::OnEndDrag(const PointerEvent& event) {
    if (mOuterView) std::exchange(mOuterView, nullptr)->OnEndDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    if (mOuterView) mOuterView->OnDrag(event);
}

// Also before the drag begins, or small steps could not be chosen.
void Slider::OnFrame() {
    Selectable::OnFrame();
    if (IsPressed() && !mOuterView) Follow(Pointer::GetPosition());
}

void Slider::Follow(Vec2 pointer) {
    if (!CanInteract()) return;
    const float place = FindOnTrack(pointer) + mGrabOffset;
    // Turned round before clamping; a pointer beyond the track gives the nearest limit.
    SetNormalizedValue(std::clamp(IsReversed() ? 1 - place : place, 0.0f, 1.0f));
}

float Slider::FindOnTrack(Vec2 position) const {
    // The handle's parent is the track, as the anchors set in ShowValue refer to it. Without a
    // handle the slider's own rect serves.
    const SceneObject* area = mHandle ? mHandle->GetObject().GetParent() : nullptr;
    const RectTransform& track = area ? area->GetRect() : GetRect();
    const Rect rect = track.GetLocalRect();
    const Vec2 place = track.ToLocal(position) - rect.Position();
    const float length = IsUpright() ? rect.height : rect.width;
    return length > 0 ? (IsUpright() ? place.y : place.x) / length : 0;
}

void Slider::OnCreate() { ShowValue(); }
// Fields write mValue without passing through Set, so the picture is brought up to date here, and
// no event is raised.
void Slider::OnFieldsSet() { ShowValue(); }

void Slider::ShowValue() {
    const float value = GetNormalizedValue();
    const float place = IsReversed() ? 1 - value : value;
    // Changes the anchors along the slider only and leaves those across it as they are.
    const auto stretch = [&](RectTransform& rect, float from, float to) {
        Vec2 min = rect.GetAnchorMin();
        Vec2 max = rect.GetAnchorMax();
        (IsUpright() ? min.y : min.x) = from;
        (IsUpright() ? max.y : max.x) = to;
        rect.SetAnchors(min, max);
    };
    // The fill begins at the end where the minimum is: reversed, 0.3 puts the handle at 0.7 and
    // the fill from 0.7 to 1.
    if (mFill) stretch(*mFill, IsReversed() ? place : 0, IsReversed() ? 1 : place);
    if (mHandle) stretch(*mHandle, place, place);
}

REGISTER_COMPONENT(Slider);
