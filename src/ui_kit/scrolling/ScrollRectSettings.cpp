/*
 * Holds one set of scroll values and writes it to a list of scroll views. At the start the list is
 * filled if it was empty, the sliders are connected, and the values are written for the first
 * time. After that each slider's handler stores its value in the field and writes the whole set
 * again, except for the drag threshold, which goes straight to the pointer.
 */
#include "ui_kit/scrolling/ScrollRectSettings.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/ScrollSnap.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"
#include "ui_kit/slideshow/Slideshow.h"

REGISTER_COMPONENT(ScrollRectSettings);

void ScrollRectSettings::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("root", mRootTransform)("scrollRects", mScrollRects);
    fields("elasticity", mElasticity)("decelerationRate", mDecelerationRate)("scrollSensitivity",
                                                                             mScrollSensitivity);
    fields("sliderThreshold", mSliderThreshold)("sliderElasticity", mSliderElasticity);
    fields("sliderDeceleration", mSliderDeceleration)("sliderSensitivity", mSliderSensitivity);
    fields.Operation("UpdateScrollRects", &ScrollRectSettings::UpdateScrollRects);
}

void ScrollRectSettings::OnStart() {
    if (mScrollRects.empty()) {
        const SceneObject& root = mRootTransform ? *mRootTransform : GetObject();
        // The views are gathered this once; one added below the root later isn't in the list.
        for (ScrollView* view : root.GetAllBelow<ScrollView>()) mScrollRects.emplace_back(view);
    }
    // The threshold has no field here, so its slider starts from what the pointer uses at the
    // moment.
    const auto threshold = static_cast<float>(Pointer::GetDragThreshold());
    Connect(mSliderThreshold, threshold, &ScrollRectSettings::OnDragThresholdChanged);
    Connect(mSliderElasticity, mElasticity, &ScrollRectSettings::OnElasticityChanged);
    Connect(mSliderDeceleration, mDecelerationRate, &ScrollRectSettings::OnDecelerationChanged);
    Connect(mSliderSensitivity, mScrollSensitivity, &ScrollRectSettings::OnSensitivityChanged);
    UpdateScrollRects();
}

void ScrollRectSettings::Connect(const Ref<Slider>& slider, float value,
                                 void (ScrollRectSettings::*onChanged)(float)) {
    // Each slider is optional; without it the field's value simply stays in force.
    if (!slider) return;
    // Set before the handler is added, and silently, so that showing the present value doesn't
    // count as a change.
    slider->SetValueSilently(value);
    slider->onValueChanged.Add(this, onChanged);
}

void ScrollRectSettings::OnDragThresholdChanged(float pixels) {
    // The fraction is cut off: 7.9 becomes 7.
    Pointer::SetDragThreshold(static_cast<int>(pixels));
}

void ScrollRectSettings::OnElasticityChanged(float elasticity) {
    mElasticity = elasticity;
    UpdateScrollRects();
}

void ScrollRectSettings::OnDecelerationChanged(float rate) {
    mDecelerationRate = rate;
    UpdateScrollRects();
}

void ScrollRectSettings::OnSensitivityChanged(float sensitivity) {
    mScrollSensitivity = sensitivity;
    UpdateScrollRects();
}

void ScrollRectSettings::UpdateScrollRects() {
    for (const auto& view : mScrollRects) {
        // Only the view's own object is asked, so a plain scroll view inside a slideshow is still
        // tuned.
        if (!view || view->GetObject().Get<Slideshow>() || view->GetObject().Get<ScrollSnap>()) continue;
        view->elasticity = mElasticity;
        view->decelerationRate = mDecelerationRate;
        view->sensitivity = mScrollSensitivity;
    }
}
