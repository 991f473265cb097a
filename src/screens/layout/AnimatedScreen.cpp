#include "screens/layout/AnimatedScreen.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AnimatedScreen);

void AnimatedScreen::Describe(Fields& f) {
    Component::Describe(f);
    f("EventHide", EventHide)("EventDisabled", EventDisabled);
    f.Value("isHiding", &AnimatedScreen::IsHiding).Operation("Hide", &AnimatedScreen::Hide);
}

void AnimatedScreen::OnCreate() { mAnimator = GetObject().Get<Animator>(); }

void AnimatedScreen::OnFrame() {
    if (mAnimator && mAnimator->GetState() == "hidden") OnHideAnimationFinished();
}

void AnimatedScreen::Hide() {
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

void AnimatedScreen::Reset() {
    mIsHiding = false;
    if (mAnimator) mAnimator->ResetTrigger("hide");
    CancelCalls("Hide");
}

void AnimatedScreen::OnHideAnimationFinished() {
    GetObject().SetActive(false);
    EventDisabled();
}
