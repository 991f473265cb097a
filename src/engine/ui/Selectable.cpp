/*
 * Works out a state from the press, the pointer and whether it can be used, and shows it by
 * colour, opacity and a dip in scale. OnFrame asks for the state in each frame, so a group that is
 * switched off above shows without any notice. ShowState runs only when the state differs from the
 * shown one, while the dip goes on after a release until it is at rest.
 */
#include "ui/Selectable.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/Graphic.h"
#include "ui/RectTransform.h"

void Selectable::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Property("interactable", &Selectable::IsInteractable, &Selectable::SetInteractable);
    fields("look", mLook)("pressedScale", mPressedScale)("faded", mFaded)("disabledAlpha", mDisabledAlpha);
    fields("graphic", mGraphic);
    fields("normalColor", mNormalColor)("pressedColor", mPressedColor)("disabledColor", mDisabledColor);
}

bool Selectable::CanInteract() const {
    return IsRunning() && mIsInteractable && CanvasGroup::IsInteractable(GetObject());
}

Selectable::State Selectable::GetState() const {
    if (!CanInteract()) return State::Disabled;
    // A finger that slides off shows Normal, and Pressed again when it comes back, as mIsPressed
    // lasts until it is lifted.
    return mIsPressed && mIsEntered ? State::Pressed : State::Normal;
}

void Selectable::OnPointerDown(const PointerEvent&) {
    // A press that begins while this is disabled doesn't count later, even if it is enabled under
    // the finger.
    mIsPressed = CanInteract();
    mIsEntered = true;
}

void Selectable::OnPointerUp(const PointerEvent&) { mIsPressed = false; }

void Selectable::OnKey(Key key) {
    if ((key != Key::Enter && key != Key::Space) || !CanInteract()) return;
    Keys::Consume(key);
    OnSubmit();
}

// An empty state differs from every other, so the next OnFrame shows the current one in any case.
void Selectable::OnEnable() { mShownState.reset(); }

void Selectable::OnFrame() {
    const State state = GetState();
    if (mShownState != state) ShowState(state);
    mShownState = state;
    if (state == State::Pressed || !mDip.IsAtRest()) ShowDip();
}

void Selectable::OnDisable() {
    mIsPressed = mIsEntered = false;
    EndDip();
    Keys::DropFocus(GetObject());
}

void Selectable::ShowState(State state) {
    const auto& color = state == State::Normal    ? mNormalColor
                        : state == State::Pressed ? mPressedColor
                                                  : mDisabledColor;
    // A state without a colour takes the normal one; without either the graphic keeps what it has.
    if (mGraphic && (color || mNormalColor)) mGraphic->SetColor(color ? *color : *mNormalColor);
    if (mFaded) mFaded->SetAlpha(state == State::Disabled ? mDisabledAlpha : 1);
}

SceneObject& Selectable::GetLook() const { return mLook ? *mLook : GetObject(); }

void Selectable::ShowDip() {
    RectTransform& rect = GetLook().GetRect();
    // Read only at rest. In the middle of a dip the scale is already reduced, and taking it as the
    // new rest would shrink the look with every press.
    if (mDip.IsAtRest()) mRestScale = rect.GetScale();
    mDip.Advance(GetState() == State::Pressed, Clock::GetDelta());
    // With a pressed scale of 0.96, a depth of 0.5 gives a factor of 0.98.
    rect.SetScale(mRestScale * (1 + (mPressedScale - 1) * mDip.GetDepth()));
}

void Selectable::EndDip() {
    // At rest mRestScale may be unset or out of date, so it is written back only during a dip.
    if (!mDip.IsAtRest()) GetLook().GetRect().SetScale(mRestScale);
    mDip = {};
}

REGISTER_COMPONENT(Selectable);
