#pragma once

#include "scene/Component.h"

class UIScaler;

// Shows one object while the canvas's width divided by its height lies in a range, and another while it
// doesn't.
class ScreenRatioVisibility : public Component {
public:
    void Describe(Fields& fields) override;

    void OnScreenChanged();

protected:
    void OnStart() override;

private:
    Ref<UIScaler> mScaler;
    Ref<SceneObject> mTargetTrue;  // its own object when not set
    Ref<SceneObject> mTargetFalse;
    Vec2 mVisibilityMinMax{0, 10};  // both included
};
