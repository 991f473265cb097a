/*
 * Opens and closes an object with clips of its AnimationPlayer. Show and Hide set a flag and start
 * a clip; OnFrame waits until it is over, then clears the flag and raises the event. Without a
 * clip the same finish happens at once, within the call.
 */
#include "ui_kit/animation/AnimatedTransform.h"

#include "animation/AnimationPlayer.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(AnimatedTransform);

void AnimatedTransform::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("transform", mTransform)("positionHidden", mPositionHidden)("showClip", mAnimShow)("hideClip",
                                                                                              mAnimHide);
    fields("onOpened", EventOpened)("onClosed", EventClosed);
    fields.Value("isOpening", &AnimatedTransform::IsOpening)
        .Value("isHiding", &AnimatedTransform::IsHiding)
        .Operation("Show", &AnimatedTransform::Show)
        .Operation("Hide", &AnimatedTransform::Hide);
}

void AnimatedTransform::OnCreate() { mAnimation = GetObject().Get<AnimationPlayer>(); }

void AnimatedTransform::OnStart() {
    if (!mWasAsked) Show();
}

void AnimatedTransform::SetActive(bool aIsActive) { GetObject().SetActive(aIsActive); }
bool AnimatedTransform::IsActiveSelf() const { return GetObject().IsActive(); }

void AnimatedTransform::Show() {
    if (mTransform) mTransform->SetAnchoredPosition(mPositionHidden);
    // Set before activation, so that an OnStart that follows doesn't call Show again.
    mWasAsked = mIsOpening = true;
    mIsHiding = false;
    SetActive(true);
    if (!Play(mAnimShow)) FinishOpening();
}

void AnimatedTransform::Hide() {
    // A Hide while not running leaves this false, so a later first start still opens the object.
    mWasAsked = IsRunning();
    mIsHiding = true;
    if (!IsRunning() || !Play(mAnimHide)) FinishHiding();
}

void AnimatedTransform::OnFrame() {
    // The opening is settled first: if a Hide with a clip interrupts it, EventOpened still
    // precedes EventClosed.
    if (mIsOpening) {
        if (!IsPlaying(mAnimShow)) FinishOpening();
    } else if (mIsHiding && !IsPlaying(mAnimHide)) {
        FinishHiding();
    }
}

bool AnimatedTransform::Play(const std::string& aClip) {
    // Looked up again, as Show may come before OnCreate.
    if (!mAnimation) mAnimation = GetObject().Get<AnimationPlayer>();
    if (!mAnimation || aClip.empty()) return false;
    mAnimation->Play(aClip);
    return true;
}

bool AnimatedTransform::IsPlaying(const std::string& aClip) const {
    return mAnimation && mAnimation->IsPlayingClip(aClip);
}

void AnimatedTransform::FinishOpening() {
    mIsOpening = false;
    EventOpened();
}

void AnimatedTransform::FinishHiding() {
    mIsOpening = mIsHiding = false;
    // Done before the event, so a listener that calls Show isn't undone afterwards.
    SetActive(false);
    EventClosed();
}
