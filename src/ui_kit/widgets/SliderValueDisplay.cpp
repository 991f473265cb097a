/*
 * Prints the slider's value into mTextValue, once at start and then at each onValueChanged.
 */
#include "ui_kit/widgets/SliderValueDisplay.h"

#include "base/FixedPoint.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Slider.h"

REGISTER_COMPONENT(SliderValueDisplay);

void SliderValueDisplay::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("textValue", mTextValue)("decimals", mDecimals);
}

void SliderValueDisplay::OnStart() {
    const Ref<Slider> slider = GetObject().Get<Slider>();
    slider->onValueChanged.Add(this, &SliderValueDisplay::OnSliderValueChanged);
    // Called by hand once, so the text is right before the slider first moves.
    OnSliderValueChanged(slider->GetValue());
}

void SliderValueDisplay::OnSliderValueChanged(float value) {
    // A scene that sets 5 decimals gets 2.
    if (mTextValue) mTextValue->SetText(ToFixedPoint(value, std::clamp(mDecimals, 0, 2)));
}
