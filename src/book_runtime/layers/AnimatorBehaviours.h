#pragma once

#include <string>
#include <vector>

#include "animation/StateBehaviour.h"

// What templates attach to the states of their animators.

// Tells by "can_flip" that the state's clip is over and the card can be turned again.
class CardLayerHelper : public StateBehaviour {
public:
    void OnStateEnter(Animator& aAnimator) override;
    void OnStateUpdate(Animator& aAnimator) override;
};

// Sets "ended" when the state's clip is over.
class SetEndParamOnExitState : public StateBehaviour {
public:
    void OnStateUpdate(Animator& aAnimator) override;
    static void SetEndParam(Animator& aAnimator);
};

// Sets bools when the state is entered, when its clip is over, and when it is left.
class SetParamOnState : public StateBehaviour {
public:
    struct Param {
        std::string name;
        bool value = false;

        void Describe(Fields& fields);
    };

    void Describe(Fields& fields) override;
    void OnStateEnter(Animator& aAnimator) override;
    void OnStateUpdate(Animator& aAnimator) override;
    void OnStateExit(Animator& aAnimator) override;

    std::vector<Param> enterParams;
    std::vector<Param> endParams;
    std::vector<Param> exitParams;
};

// Destroys the animator's object when the state's clip is over.
class DestroyAnimWhenExitState : public StateBehaviour {
public:
    void Describe(Fields& fields) override;
    void OnStateEnter(Animator& aAnimator) override;

private:
    void DestroyObject();
};
