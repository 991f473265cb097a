/*
 * Plays a list of sprites by swapping them on an Image at a fixed rate. Play and Stop reset the
 * index, and OnFrame advances it once a frame's time has passed.
 */
#include "ui_kit/animation/AnimatedImage.h"

#include "base/Clock.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AnimatedImage);

void AnimatedImage::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("frames", mFrames)("frameRate", mAnimFrameRate)("playOnCreation", mPlayOnCreation);
    fields("loop", mAnimLoop)("destroyOnEnd", mDestroyOnEnd);
    fields.Value("isPlaying", &AnimatedImage::IsPlaying)
        .Operation("Play", &AnimatedImage::Play)
        .Operation("Stop", &AnimatedImage::Stop)
        .Operation("OnEnabled", &AnimatedImage::OnEnabled);
}

void AnimatedImage::OnCreate() {
    mImage = GetObject().Get<Image>();
    // A rate of 5 gives 0.2; rates below 1 count as 1, which avoids a division by zero.
    mFrameDuration = 1 / static_cast<float>(std::max(mAnimFrameRate, 1));
    // Comes last, because playing needs the image and the duration.
    OnEnabled();
}

void AnimatedImage::OnEnabled() {
    if (mPlayOnCreation) Play();
}

void AnimatedImage::Play() {
    if (mFrames.empty()) return;
    mIsPlaying = true;
    mFrameIndex = 0;
    ShowFrame();
}

void AnimatedImage::Stop() {
    mIsPlaying = false;
    mFrameIndex = 0;
    ShowFrame();
}

void AnimatedImage::ShowFrame() {
    // The size check lets Stop work without any frames.
    if (mImage && mFrameIndex < mFrames.size()) mImage->SetSprite(mFrames[mFrameIndex]);
    mLastFrameTime = Clock::GetTime();
}

void AnimatedImage::OnFrame() {
    if (!mImage || !mIsPlaying || Clock::GetTime() <= mLastFrameTime + mFrameDuration) return;
    // Shown before the index moves on, so playing ends in the same step that shows the last frame.
    ShowFrame();
    if (mFrameIndex + 1 < mFrames.size()) {
        ++mFrameIndex;
    } else if (mAnimLoop) {
        mFrameIndex = 0;
    } else {
        mIsPlaying = false;
        if (mDestroyOnEnd) GetObject().Destroy();
    }
}
