#pragma once

#include "base/Geometry.h"
#include "scene/Component.h"

// For an object that fills its parent: in a parent lower than `height`, all that it holds is scaled down as
// if there were that much room.
class ShrinkToFit : public Component {
public:
    void Describe(Fields& f) override;

protected:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

    virtual float FindScale(Vec2 room) const;  // more than 1 counts as 1

private:
    float mHeight = 0;
};
