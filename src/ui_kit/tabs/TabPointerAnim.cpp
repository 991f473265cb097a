/*
 * Moves the pointer in three timed phases: a step back, a run past the target, and a return to it.
 * `MoveToPos` starts the first, and the frame step starts each next one when the time of the last
 * is used up.
 */
#include "ui_kit/tabs/TabPointerAnim.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"

REGISTER_COMPONENT(TabPointerAnim);

void TabPointerAnim::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("lerpDuration", mLerpDuration)("movement", mMovement)("movementDuration", mMovementDuration);
    fields.Value("isMoving", &TabPointerAnim::IsMoving).Operation("MoveToPos", &TabPointerAnim::MoveToPos);
}

void TabPointerAnim::MoveToPos(float x) {
    mTargetX = x;
    mDirection = x > GetRect().GetAnchoredPosition().x ? 1.0f : -1.0f;
    StartLerp(Phase::WindUp);
}

// With the defaults, a move from 100 to 300 goes back to 80 in 0.05 s, on to 320 in 0.4 s, and to
// 300 in 0.05 s. Limiting the share to 0.4 leaves the middle phase at least a fifth of the time.
void TabPointerAnim::StartLerp(Phase phase) {
    const float share = std::clamp(mMovementDuration, 0.0f, 0.4f);
    mPhase = phase;
    mPhaseTime = 0;
    mPhaseDuration = mLerpDuration * (phase == Phase::Travel ? 1 - 2 * share : share);
    mPhaseStartX = GetRect().GetAnchoredPosition().x;
    mPhaseEndX = mTargetX;
    if (phase == Phase::WindUp) mPhaseEndX = mPhaseStartX - mMovement * mDirection;
    if (phase == Phase::Travel) mPhaseEndX = mTargetX + mMovement * mDirection;
}

void TabPointerAnim::OnFrame() {
    if (!IsMoving()) return;
    mPhaseTime += Clock::GetDelta();
    // A phase of zero length fails this test, so it is never divided by.
    if (mPhaseTime < mPhaseDuration) {
        return SetAnchoredX(GetRect(), std::lerp(mPhaseStartX, mPhaseEndX, mPhaseTime / mPhaseDuration));
    }
    // Lands exactly on the end, from which `StartLerp` reads the start of the next phase.
    SetAnchoredX(GetRect(), mPhaseEndX);
    if (mPhase == Phase::Settle) {
        mPhase = Phase::Idle;
    } else {
        StartLerp(mPhase == Phase::WindUp ? Phase::Travel : Phase::Settle);
    }
}
