/*
 * Switches objects by the ratio of the scaler's screen, once at the start and again on each change
 * of size the scaler reports; without a scaler they keep the state they had.
 */
#include "ui_kit/responsive/ScreenRatioVisibility.h"

#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(ScreenRatioVisibility);

void ScreenRatioVisibility::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("targetTrue", mTargetTrue)("targetFalse", mTargetFalse)("visibilityMinMax", mVisibilityMinMax);
}

void ScreenRatioVisibility::OnStart() {
    mScaler = UIScaler::Instance;
    if (!mScaler) return;
    mScaler->EventSizeChanged.Add(this, &ScreenRatioVisibility::OnScreenChanged);
    // The event tells only of later changes, so the first state is set here.
    OnScreenChanged();
}

void ScreenRatioVisibility::OnScreenChanged() {
    if (!mScaler) return;
    // The canvas has the ratio of the screen, whose whole pixels hit a bound exactly.
    const float ratio = mScaler->GetScreenSize().x / mScaler->GetScreenSize().y;
    const bool isInside = ratio >= mVisibilityMinMax.x && ratio <= mVisibilityMinMax.y;
    (mTargetTrue ? *mTargetTrue : GetObject()).SetActive(isInside);
    // With the range 0 to 1.5, a screen of 1600 by 1000 has 1.6 and switches this one on.
    if (mTargetFalse) mTargetFalse->SetActive(!isInside);
}
