#pragma once

#include "ui/Slider.h"

// A slider that tells when it is taken and let go, so that a player can leave it alone meanwhile and then
// seek.
class AudioSlider : public Slider {
public:
    Event<float> EventPointerDown;  // both with the value
    Event<float> EventPointerUp;

    void Describe(Fields& f) override;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
};
