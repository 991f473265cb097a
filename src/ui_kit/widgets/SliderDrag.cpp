/*
 * Reports the value of the Slider on the same object through OnSlideFinished at pointer up, unless
 * the slider's IsMeant says no.
 */
#include "ui_kit/widgets/SliderDrag.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Slider.h"

REGISTER_COMPONENT(SliderDrag);

void SliderDrag::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("onSlideFinished", OnSlideFinished);
}

void SliderDrag::OnPointerUp(const PointerEvent&) {
    const auto* slider = GetObject().Get<Slider>();
    // With no slider the event still goes out, with 0.
    if (!slider || slider->IsMeant()) OnSlideFinished(slider ? slider->GetValue() : 0);
}
