/*
 * Hands a press or release to the base slider first and raises its own event afterwards, so
 * listeners get the value that the slider holds once it has dealt with the pointer.
 */
#include "ui_kit/widgets/AudioSlider.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(AudioSlider);

void AudioSlider::Describe(Fields& f) {
    Slider::Describe(f);
    f("onPointerDown", EventPointerDown)("onPointerUp", EventPointerUp);
}

void AudioSlider::OnPointerDown(const PointerEvent& event) {
    Slider::OnPointerDown(event);
    EventPointerDown(GetValue());
}

void AudioSlider::OnPointerUp(const PointerEvent& event) {
    Slider::OnPointerUp(event);
    EventPointerUp(GetValue());
}
