/*
 * Keeps an on/off value and lets its visuals ease after it. A change passes through Set, which
 * stores the value, has the group switch the others off and then tells the listeners. Nothing is
 * drawn there: OnFrame compares mProgress with the value and moves the mark and the handle over
 * the following frames.
 */
#include "ui/Toggle.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"
#include "ui/ToggleGroup.h"

void Toggle::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields("isOn", mIsOn)("group", mGroup)("mark", mMark)("handle", mHandle)("onValueChanged",
                                                                             onValueChanged);
    fields.Operation("SetOn", &Toggle::SetOn);
    fields.Operation("SetOnSilently", &Toggle::SetOnSilently);
}

void Toggle::SetGroup(ToggleGroup* group) {
    if (mGroup) mGroup->Remove(*this);
    mGroup = group;
    if (group) group->Add(*this);
}

void Toggle::Set(bool isOn, bool notifies) {
    if (mIsOn == isOn) return;
    mIsOn = isOn;
    if (isOn && mGroup) mGroup->SwitchOthersOff(*this, notifies);
    // The value is compared again because listeners of the other toggles have run by now and may
    // have switched this one back, which would make the news stale.
    if (notifies && mIsOn == isOn) onValueChanged(isOn);
}

void Toggle::OnSubmit() {
    if (!CanInteract()) return;
    const bool mustStayOn = mIsOn && mGroup;
    mustStayOn ? onChosenAgain() : SetOn(!mIsOn);
}

void Toggle::OnCreate() {
    // A group that came with the fields hasn't heard of this toggle yet. If SetGroup was called
    // earlier, Add ignores the duplicate.
    if (mGroup) mGroup->Add(*this);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    ShowProgress(mProgress = mIsOn ? 1 : 0);
    mIsNew = true;
}

void Toggle::OnFrame() {
    Selectable::OnFrame();
    const float target = mIsOn ? 1 : 0;
    // Cleared before the early return, so the flag covers a single frame even when there is
    // nothing to move.
    const bool isNew = std::exchange(mIsNew, false);
    if (mProgress == target) return;
    constexpr float seconds = 0.2f;
    // In the first frame after enabling, a step of 1 spans the whole range, so a value set since
    // then shows at once. Later a frame of 0.05 seconds moves it by 0.25.
    const float step = isNew ? 1 : Clock::GetDelta() / seconds;
    // Clamping the target, not the progress, ends exactly on 0 or 1, which the comparison above
    // relies on.
    mProgress = std::clamp(target, mProgress - step, mProgress + step);
    ShowProgress(mProgress);
}

void Toggle::ShowProgress(float progress) {
    // Slow at both ends: a progress of 0.25 gives about 0.16, 0.5 stays 0.5.
    const float eased = progress * progress * (3 - 2 * progress);
    if (mMark) {
        mMark->SetActive(progress > 0);
        if (auto* group = mMark->Get<CanvasGroup>()) group->SetAlpha(eased);
    }
    if (mHandle) {
        mHandle->SetAnchors({eased, 0.5f}, {eased, 0.5f});
        mHandle->SetPivot({eased, 0.5f});
    }
}

REGISTER_COMPONENT(Toggle);
