#pragma once

#include "scene/Component.h"

// Lets the button on its object switch another object on and off.
class ToggleObject : public Component {
public:
    void Describe(Fields& fields) override;

    void OnClick();

protected:
    void OnStart() override;

private:
    Ref<SceneObject> mTarget;
    bool mRefreshLayout = false;
    Ref<RectTransform> mRefreshTarget;
};
