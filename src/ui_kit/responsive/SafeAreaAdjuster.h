#pragma once

#include "scene/Component.h"

// Keeps the chosen edges of a rectangle clear of notches, curved corners and system bars.
class SafeAreaAdjuster : public Component {
public:
    void Describe(Fields& fields) override;

    void Refresh();

protected:
    void OnStart() override;

private:
    Ref<RectTransform> mTransform;  // its own when not set
    bool mLeft = true;
    bool mRight = true;
    bool mBottom = true;
    bool mTop = true;
    Vec2 mOffsetMin;  // as authored
    Vec2 mOffsetMax;
};
