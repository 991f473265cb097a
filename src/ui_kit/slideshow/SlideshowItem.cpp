/*
 * Uses an animation clip as a scale for distance: playback stands still, and each update sets the
 * clip's time from how far the viewport lies from `mCenter` along x.
 */
#include "ui_kit/slideshow/SlideshowItem.h"

#include "animation/AnimationPlayer.h"
#include "animation/Clip.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(SlideshowItem);

void SlideshowItem::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("viewport", mViewport)("center", mCenter)("distanceMinMax", mAnimDistanceMinMax);
}

void SlideshowItem::SetViewport(RectTransform* aViewport) { mViewport = aViewport; }

void SlideshowItem::OnStart() {
    mAnimation = GetObject().Get<AnimationPlayer>();
    // Speed 0 keeps the clip from running on between updates.
    if (mAnimation) mAnimation->SetSpeed(0);
    UpdateItem();
}

void SlideshowItem::UpdateItem() {
    const auto [nearest, farthest] = mAnimDistanceMinMax;
    // Also holds before `OnStart` has found the player, and keeps the division below from having a
    // zero divisor.
    if (!mAnimation || mAnimation->GetClips().empty() || !mCenter || !mViewport || nearest >= farthest)
        return;
    const float distance = std::abs(mCenter->ToLocal(mViewport->GetPosition()).x);
    const Clip& clip = *mAnimation->GetClips().front();
    if (!mAnimation->IsPlayingClip(clip.name)) mAnimation->Play(clip.name);
    // With limits 100 and 300, a distance of 150 gives a quarter of the clip; beyond 300 it stays
    // at the end.
    mAnimation->SetTime((std::clamp(distance, nearest, farthest) - nearest) / (farthest - nearest) *
                        clip.length);
}
