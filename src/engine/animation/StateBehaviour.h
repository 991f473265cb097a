#pragma once

#include "scene/Component.h"

class Animator;

// A component beside an `Animator`, told when that enters a state, advances in it and leaves it.
class StateBehaviour : public Component {
public:
    void Describe(Fields& fields) override { Component::Describe(fields), fields("state", mState); }

    void SetState(std::string state) { mState = std::move(state); }
    bool IsFor(const std::string& state) const { return mState.empty() || mState == state; }

    virtual void OnStateEnter(Animator&) {}
    virtual void OnStateUpdate(Animator&) {}
    virtual void OnStateExit(Animator&) {}

private:
    std::string mState;  // none: every state
};
