#pragma once

#include "scene/Component.h"

// Hides a panel when the pointer is released.
class HideOnTouch : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    Ref<RectTransform> mTransform;   // its own unless set
    bool mIgnoreWhenInside = false;  // only a touch that begins and ends outside counts
    bool mWasInsideAtStart = false;
    std::int64_t mShownFrame = 0;
};
