/*
 * Takes a window off the screen in two steps: `Hide` sets the animator's trigger, and `OnFrame`
 * watches for the end state and then switches the object off.
 */
#include "screens/layout/AnimatedScreen.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Keys.h"

REGISTER_COMPONENT(AnimatedScreen);

void AnimatedScreen::Describe(Fields& f) {
    Component::Describe(f);
    f("EventHide", EventHide)("EventDisabled", EventDisabled);
    f.Value("isHiding", &AnimatedScreen::IsHiding).Operation("Hide", &AnimatedScreen::Hide);
}

void AnimatedScreen::OnCreate() {
    mAnimator = GetObject().Get<Animator>();
    Keys::EventKey().Add(this, &AnimatedScreen::OnKey);
}

void AnimatedScreen::OnFrame() {
    if (mAnimator && mAnimator->GetState() == "hidden") OnHideAnimationFinished();
}

void AnimatedScreen::Hide() {
    // Drops delayed calls of `Hide` that are still waiting, so the window does not begin to leave
    // twice.
    CancelCalls("Hide");
    EventHide();
    if (!mAnimator) return OnHideAnimationFinished();
    mIsHiding = true;
    mAnimator->SetTrigger("hide");
}

void AnimatedScreen::CancelHide() {
    if (!mIsHiding) return;
    Reset();
    if (mAnimator) mAnimator->Reset();
}

void AnimatedScreen::OnKey(Key key) {
    const SceneObject* focus = mIsHiding ? Keys::GetFocus() : nullptr;
    if (focus && focus->IsBelow(GetObject())) Keys::Consume(key);
}

void AnimatedScreen::Reset() {
    mIsHiding = false;
    // A trigger left set could make the window leave as soon as it is opened again.
    if (mAnimator) mAnimator->ResetTrigger("hide");
    CancelCalls("Hide");
}

void AnimatedScreen::OnHideAnimationFinished() {
    // Switched off first, so listeners of the event find the window already inactive.
    GetObject().SetActive(false);
    EventDisabled();
}
