#include "screens/framework/submission/ProcessModal.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/Keys.h"

REGISTER_COMPONENT(ProcessModal);

void ProcessModal::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("Open", &ProcessModal::Open).Operation("Close", &ProcessModal::Close);
    f.Operation("OnClosed", &ProcessModal::OnClosed);
}

void ProcessModal::OnCreate() {
    mAnimator = GetObject().Get<Animator>();
    Keys::AddCover(GetObject());
    PresenterNavigator::EventFullScreenOpening.Add(this, &ProcessModal::OnFullScreenOpening);
}

void ProcessModal::Open() {
    if (mIsClosing && mAnimator) mAnimator->Reset();
    Reset();
    GetObject().SetActive(true);
}

void ProcessModal::OnFullScreenOpening() {
    if (IsRunning()) Close();
}

void ProcessModal::Close() {
    CancelCalls("Close");
    if (!mAnimator) return OnClosed();
    if (!std::exchange(mIsClosing, true)) mAnimator->SetTrigger("close");
}

void ProcessModal::Reset() {
    mIsClosing = false;
    if (mAnimator) mAnimator->ResetTrigger("close");
    CancelCalls("Close");
}

void ProcessModal::OnClosed() { GetObject().SetActive(false); }
