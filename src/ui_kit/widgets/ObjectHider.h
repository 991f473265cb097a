/*
 * Enter and exit events keep a flag up to date, which the check in OnFrame reads and other code
 * can query.
 */
#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// Hides its object at a press anywhere else.
class ObjectHider : public Component, public IPointerEnterHandler, public IPointerExitHandler {
public:
    bool IsInside() const { return mIsInside; }

    void OnPointerEnter(const PointerEvent&) override { mIsInside = true; }
    void OnPointerExit(const PointerEvent&) override { mIsInside = false; }

protected:
    void OnFrame() override;
    // Once hidden, the object may miss the pointer's exit; a flag left set would make it ignore
    // presses outside when shown again.
    void OnDisable() override { mIsInside = false; }

private:
    bool mIsInside = false;
};
