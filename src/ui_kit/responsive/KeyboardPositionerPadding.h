#pragma once

#include "scene/Component.h"

// Carried by a field that chooses the gap above it while its form is lifted over the keyboard.
struct IKeyboardPositionerPadding {
    virtual ~IKeyboardPositionerPadding() = default;
    virtual float GetPaddingTopGenerated() const = 0;
};

class KeyboardPositionerPadding : public Component, public IKeyboardPositionerPadding {
public:
    void Describe(Fields& fields) override;
    float GetPaddingTopGenerated() const override { return mPaddingTop; }

private:
    float mPaddingTop = 0;
};

class KeyboardPositionerPaddingMobile : public Component, public IKeyboardPositionerPadding {
public:
    void Describe(Fields& fields) override;
    float GetPaddingTopGenerated() const override;

private:
    float mPaddingTopMobile = 45;
    float mPaddingTopTablet = 45;
};
