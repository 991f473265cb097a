#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Image;

// Shows where a dragged word would go: an upright bar with two round caps.
class UnjumbleMarker : public Component {
public:
    void Describe(Fields& fields) override;

    void SetVariables(Color aColor, float aWidth, float aHeight);  // the height with the caps
    void Show();
    void Hide();

private:
    Ref<Image> top;
    Ref<Image> bottom;
};
