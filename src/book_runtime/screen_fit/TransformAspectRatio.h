/*
 * Keeps the settings and the latest result of fitting one rectangle to a page ratio.
 */
#pragma once

#include <string>
#include <vector>

#include "scene/Component.h"

class Dropdown;
class Toggle;

// Fits a rectangle to a page format chosen from a list.
class TransformAspectRatio : public Component {
public:
    // Just the quotient of the two numbers counts, so 4 by 3 equals 1024 by 768. The width is a
    // divisor and must not be 0.
    struct Ratio {
        std::string name;
        float width = 1;
        float height = 1;

        void Describe(Fields& fields);
    };

    void Describe(Fields& fields) override;

    Vec2 GetSize() const { return mSize; }
    float GetAspectRatio() const { return mAspectRatio; }  // height by width; 0 until first fitted

    void UpdateTransform();
    void ResetTransform();
    void OnToggleChanged(bool aIsOn);
    void OnDropdownChanged(int aIndex);
    Event<float> EventRatioChanged;

protected:
    void OnStart() override;

private:
    SceneObject& GetTarget() const;

    bool mIsEnabled = true;
    bool mUseScaler = true;
    bool mUseOffset = true;
    // When unset, the component's own object is fitted.
    Ref<SceneObject> mTarget;
    Ref<Toggle> mToggle;
    Ref<Dropdown> mDropdown;
    std::vector<Ratio> mRatioList;
    int mIndex = 0;
    // The unscaled page size; the scale that the offset mode sets is not contained.
    Vec2 mSize;
    float mAspectRatio = 0;
};
