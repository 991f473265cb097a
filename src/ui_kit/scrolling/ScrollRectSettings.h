#pragma once

#include "scene/Component.h"

class ScrollView;
class Slider;

// Tunes the feel of all scroll views below a root, by its fields or by four sliders. Slideshows and lists
// that snap keep their own.
class ScrollRectSettings : public Component {
public:
    void Describe(Fields& fields) override;

    void OnDragThresholdChanged(float pixels);  // for the whole program
    void OnElasticityChanged(float elasticity);
    void OnDecelerationChanged(float rate);
    void OnSensitivityChanged(float sensitivity);
    void UpdateScrollRects();

protected:
    void OnStart() override;

private:
    void Connect(const Ref<Slider>& slider, float value, void (ScrollRectSettings::*onChanged)(float));

    Ref<SceneObject> mRootTransform;            // its own object when not set
    std::vector<Ref<ScrollView>> mScrollRects;  // all below the root when empty
    float mElasticity = 0.1f;
    float mDecelerationRate = 0.135f;
    float mScrollSensitivity = 1;
    Ref<Slider> mSliderThreshold;
    Ref<Slider> mSliderElasticity;
    Ref<Slider> mSliderDeceleration;
    Ref<Slider> mSliderSensitivity;
};
