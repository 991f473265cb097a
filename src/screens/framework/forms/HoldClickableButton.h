#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// Tells a short press from a long one. A pointer that moves away gives neither.
class HoldClickableButton : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    float holdDuration = 0.6f;  // seconds
    bool ClickInteractable = true;
    Event<> OnClicked;
    Event<> OnHoldClicked;

    void Describe(Fields& f) override;

    void Click();
    void HoldClick();
    void ToggleHoldingButton(bool isHolding);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnFrame() override;
    void OnDisable() override { ToggleHoldingButton(false); }

private:
    bool IsAway(Vec2 position) const;

    bool mIsHolding = false;
    float mElapsedTime = 0;
    Vec2 mPressPosition;
};
