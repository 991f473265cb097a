#pragma once

#include "scene/Component.h"

// Keeps a rectangle level with another one on the screen.
class MatchRectPositionY : public Component {
public:
    void Describe(Fields& fields) override;

    void UpdatePosition();

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    Ref<RectTransform> mTransform;  // its own when not set
    Ref<RectTransform> mTarget;
};
