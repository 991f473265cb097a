#include "device/Device.h"
#include "scene/ComponentType.h"
#include "ui/Pointer.h"

// On a dense screen a tapping finger moves by many pixels, which must not count as a drag.
class DragThresholdUtil : public Component {
protected:
    void OnCreate() override {
        constexpr float plainDensity = 160;
        mDefaultValue = Pointer::GetDragThreshold();
        const float scaled = Device::Get().dotsPerInch * static_cast<float>(mDefaultValue) / plainDensity;
        Pointer::SetDragThreshold(std::max(mDefaultValue, static_cast<int>(scaled)));
    }

    // Or each new scene would scale it once more.
    void OnDestroy() override { Pointer::SetDragThreshold(mDefaultValue); }

private:
    int mDefaultValue = 0;
};

REGISTER_COMPONENT(DragThresholdUtil);
