#pragma once

#include "scene/Component.h"

class Text;

// Prints the value of the slider on its object.
class SliderValueDisplay : public Component {
public:
    void Describe(Fields& fields) override;

    void OnSliderValueChanged(float value);

protected:
    void OnStart() override;

private:
    Ref<Text> mTextValue;
    int mDecimals = 1;  // 0 to 2
};
