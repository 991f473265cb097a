#pragma once

#include "scene/Component.h"

// The mark under the selected tab. It backs off a little, travels past its target, and settles.
class TabPointerAnim : public Component {
public:
    void Describe(Fields& fields) override;

    void MoveToPos(float x);  // anchored
    bool IsMoving() const { return mPhase != Phase::Idle; }

protected:
    void OnFrame() override;

private:
    enum class Phase { Idle, WindUp, Travel, Settle };

    void StartLerp(Phase phase);

    float mLerpDuration = 0.5f;      // of the whole move
    float mMovement = 20;            // of the wind-up, and of the overshoot
    float mMovementDuration = 0.1f;  // the share of the time that each of the two takes

    float mTargetX = 0;
    float mDirection = 1;
    Phase mPhase = Phase::Idle;
    float mPhaseStartX = 0;
    float mPhaseEndX = 0;
    float mPhaseDuration = 0;
    float mPhaseTime = 0;
};
