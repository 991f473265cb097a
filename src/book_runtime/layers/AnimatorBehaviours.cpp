/*
 * Lets states of an animator report their progress through bools, or remove their object. The
 * animator's time counts in lengths of the clip, so 1 is its end. None of the behaviours here
 * keeps progress of its own: what they need between frames is in the animator or in a delayed
 * call.
 */
#include "book_runtime/layers/AnimatorBehaviours.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(CardLayerHelper);
REGISTER_COMPONENT(SetEndParamOnExitState);
REGISTER_COMPONENT(SetParamOnState);
REGISTER_COMPONENT(DestroyAnimWhenExitState);

void CardLayerHelper::OnStateEnter(Animator& aAnimator) { aAnimator.SetBool("can_flip", false); }

void CardLayerHelper::OnStateUpdate(Animator& aAnimator) {
    // "can_flip" doubles as the mark that the end was reported, so both bools are raised once for
    // each time the state is entered.
    if (aAnimator.GetBool("can_flip") || aAnimator.GetTime() <= 1) return;
    aAnimator.SetBool("can_flip", true);
    aAnimator.SetBool("flip_finished", true);
}

void SetEndParamOnExitState::OnStateUpdate(Animator& aAnimator) {
    // Holds in every further frame of the state too, so an "ended" that is cleared meanwhile is
    // set again.
    if (aAnimator.GetTime() >= 1) SetEndParam(aAnimator);
}

void SetEndParamOnExitState::SetEndParam(Animator& aAnimator) { aAnimator.SetBool("ended", true); }

namespace {

void Set(Animator& aAnimator, const std::vector<SetParamOnState::Param>& aParams) {
    for (const auto& param : aParams) {
        // Entries without a name are skipped.
        if (!param.name.empty()) aAnimator.SetBool(param.name, param.value);
    }
}

}  // namespace

void SetParamOnState::Param::Describe(Fields& fields) { fields("name", name)("value", value); }

void SetParamOnState::Describe(Fields& fields) {
    StateBehaviour::Describe(fields);
    fields("enterParams", enterParams)("endParams", endParams)("exitParams", exitParams);
}

void SetParamOnState::OnStateEnter(Animator& aAnimator) { Set(aAnimator, enterParams); }
void SetParamOnState::OnStateUpdate(Animator& aAnimator) {
    // Set again in each frame after the clip's end until the state is left.
    if (aAnimator.GetTime() >= 1) Set(aAnimator, endParams);
}
void SetParamOnState::OnStateExit(Animator& aAnimator) { Set(aAnimator, exitParams); }

void DestroyAnimWhenExitState::Describe(Fields& fields) {
    StateBehaviour::Describe(fields);
    // `CallLater` is given this name, so the two strings have to stay the same.
    fields.Operation("DestroyObject", &DestroyAnimWhenExitState::DestroyObject);
}

// The delay is the clip's length, taken once on entering. Leaving the state earlier does not
// cancel the call here.
void DestroyAnimWhenExitState::OnStateEnter(Animator& aAnimator) {
    CallLater("DestroyObject", aAnimator.GetLength());
}
void DestroyAnimWhenExitState::DestroyObject() { GetObject().Destroy(); }
