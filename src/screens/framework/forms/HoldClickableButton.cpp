/*
 * Turns a press into a click or a hold. OnPointerDown notes the position and starts the time,
 * OnFrame adds to it until the hold is due or the pointer has strayed, and OnPointerUp clicks if
 * the press still runs. They share mIsHolding, which is cleared before either event is raised, so
 * one press gives at most one of them.
 */
#include "screens/framework/forms/HoldClickableButton.h"

#include <cmath>

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(HoldClickableButton);

void HoldClickableButton::Describe(Fields& f) {
    Component::Describe(f);
    f("holdDuration", holdDuration)("ClickInteractable", ClickInteractable);
    f("OnClicked", OnClicked)("OnHoldClicked", OnHoldClicked);
    f.Operation("Click", &HoldClickableButton::Click).Operation("HoldClick", &HoldClickableButton::HoldClick);
}

void HoldClickableButton::Click() {
    // Holds back short clicks; HoldClick doesn't ask it.
    if (ClickInteractable) OnClicked();
}

void HoldClickableButton::HoldClick() {
    // Must come before the event, or the release that follows would count as a click too.
    ToggleHoldingButton(false);
    OnHoldClicked();
}

void HoldClickableButton::ToggleHoldingButton(bool isHolding) {
    mIsHolding = isHolding;
    mElapsedTime = 0;
}

void HoldClickableButton::OnPointerDown(const PointerEvent& event) {
    mPressPosition = event.position;
    ToggleHoldingButton(true);
}

// A list that scrolls or is stopped ends the press, too, with the finger still down.
void HoldClickableButton::OnPointerUp(const PointerEvent& event) {
    if (std::exchange(mIsHolding, false) && !Pointer::IsDown() && !IsAway(event.position)) Click();
}

void HoldClickableButton::OnFrame() {
    if (!mIsHolding) return;
    if (IsAway(Pointer::GetPosition())) return ToggleHoldingButton(false);
    mElapsedTime += Clock::GetDelta();
    if (mElapsedTime > holdDuration) HoldClick();
}

bool HoldClickableButton::IsAway(Vec2 position) const {
    // A drag threshold of 12 gives 20, one of 35 stays 35.
    const float tolerance = std::max(20.0f, static_cast<float>(Pointer::GetDragThreshold()));  // pixels
    return std::hypot(position.x - mPressPosition.x, position.y - mPressPosition.y) > tolerance;
}
