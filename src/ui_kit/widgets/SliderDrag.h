#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// Tells the value of the slider on its object when the finger is lifted, unless that has scrolled or stopped
// a list.
class SliderDrag : public Component, public IPointerUpHandler {
public:
    void Describe(Fields& fields) override;

    Event<float> OnSlideFinished;

    void OnPointerUp(const PointerEvent& event) override;
};
