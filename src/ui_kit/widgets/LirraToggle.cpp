/*
 * Routes changes of value through Set, which updates the two children before it tells listeners.
 * OnStart applies the starting state, and SetInteractable dims both children.
 */
#include "ui_kit/widgets/LirraToggle.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"

REGISTER_COMPONENT(LirraToggle);

void LirraToggle::Describe(Fields& f) {
    Toggle::Describe(f);
    f("rootNormal", mRootNormal)("rootActive", mRootActive)("startActive", mStartActive);
    f("canToggleOff", mCanToggleOff)("disabledAlpha", mDisabledAlpha);
}

void LirraToggle::OnStart() {
    // Without an event, so listeners don't take the starting state for a choice by the user.
    if (mStartActive) SetValue(true, false);
    ShowValue();
    // Sets nothing new on the toggle itself but gives the children the matching alpha.
    SetInteractable(IsInteractable());
}

void LirraToggle::OnSubmit() {
    // Only switching off by a click is barred; SetValue can still do it.
    if (CanInteract() && (!IsOn() || mCanToggleOff)) SetValue(!IsOn(), true);
}

void LirraToggle::Set(bool isOn, bool notifies) {
    const bool wasOn = IsOn();
    // The base is told not to notify, because the events are raised below, once the children show
    // the new state.
    Toggle::Set(isOn, false);
    // Compares what the base has really taken on, so setting the same value again raises no event.
    if (IsOn() == wasOn) return;
    ShowValue();
    if (!notifies) return;
    EventValueChanged(this, isOn);
    onValueChanged(isOn);
}

void LirraToggle::ShowValue() {
    if (mRootNormal) mRootNormal->SetActive(!IsOn());
    if (mRootActive) mRootActive->SetActive(IsOn());
}

void LirraToggle::SetInteractable(bool isInteractable) {
    Toggle::SetInteractable(isInteractable);
    for (const auto& root : {mRootNormal, mRootActive}) {
        auto* group = root ? root->Get<CanvasGroup>() : nullptr;
        if (group) group->SetAlpha(isInteractable ? 1 : mDisabledAlpha);
    }
}
