#pragma once

#include "scene/Component.h"

class AnimationPlayer;

// Sets the time of its object's first clip by how far the panel is from the middle of the slideshow.
class SlideshowItem : public Component {
public:
    void Describe(Fields& fields) override;

    void SetViewport(RectTransform* aViewport);
    void UpdateItem();

protected:
    void OnEnable() override { UpdateItem(); }
    void OnStart() override;
    void OnFrame() override { UpdateItem(); }

private:
    Ref<RectTransform> mViewport;
    Ref<RectTransform> mCenter;  // in whose units the distance is measured
    Vec2 mAnimDistanceMinMax;    // at which the clip begins and ends

    Ref<AnimationPlayer> mAnimation;
};
