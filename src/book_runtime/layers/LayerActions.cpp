/*
 * Runs the actions that a layer's record lists for an event, and gives access to the record's
 * variables. FireEventActions() hands the matching actions to the page one after the other. A
 * variable that is set goes on to OnVariableSet(), which first refreshes the layer if asked and
 * then tells the listeners, so they find the layer up to date.
 */
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/Page.h"

bool Layer::HasEvent(Xml::LayerEventType aType, std::string_view aCondition) const {
    if (!mData) return false;
    return std::any_of(mData->actions.begin(), mData->actions.end(), [&](const auto& action) {
        return action->eventtype == static_cast<int>(aType) &&
               (aCondition.empty() || action->eventcondition == aCondition);
    });
}

void Layer::FireEventActions(Xml::LayerEventType aType) {
    // Two layers that switch each other on, or an animation whose end starts it again, would never come to an
    // end.
    const bool isRunning =
        std::find(mRunningEvents.begin(), mRunningEvents.end(), aType) != mRunningEvents.end();
    if (!mPage || isRunning) return;
    mRunningEvents.push_back(aType);

    const bool isActivation =
        aType == Xml::LayerEventType::OnActivate || aType == Xml::LayerEventType::OnDeactivate;
    // Loops over a copy, so that the loop holds even if an action changes the record's list.
    const auto actions = mData->actions;
    for (const auto& action : actions) {
        const bool isShowingOrHiding =
            action->actiontype == static_cast<int>(Xml::LayerActionType::Activate) ||
            action->actiontype == static_cast<int>(Xml::LayerActionType::Deactivate);
        // A layer's own activation doesn't switch the same layer again: an OnActivate action that
        // deactivates this layer is skipped, while one that targets another layer runs.
        if (isActivation && isShowingOrHiding && action->target == mData->guid) continue;
        if (action->eventtype == static_cast<int>(aType)) mPage->ExecuteLayerAction(*action);
    }
    std::erase(mRunningEvents, aType);
}

bool Layer::HasVariable(Xml::VariableType aType) const {
    return mData && Xml::FindVariable(mData->variables, aType);
}
bool Layer::HasVariable(std::string_view aName) const { return Xml::FindVariable(mData->variables, aName); }

Xml::Variable* Layer::GetVariable(Xml::VariableType aType, bool aCreate) {
    return aCreate ? &Xml::FindOrAddVariable(mData->variables, aType)
                   : Xml::FindVariable(mData->variables, aType);
}
Xml::Variable* Layer::GetVariable(std::string_view aName) const {
    return Xml::FindVariable(mData->variables, aName);
}

void Layer::OnVariableSet(Xml::VariableType aType, bool aUpdate) {
    if (aUpdate) UpdateFromVariable(aType);
    EventVariableChanged(this, aType);
}

void Layer::UpdateFromVariable(Xml::VariableType aType) {
    if (aType != Xml::VariableType::Color) return;
    // The set colour replaces the one kept from before an animation, or UndoAnimations() would
    // bring the old one back.
    mColorBeforeAnimations.reset();
    SetColor(GetVariableValue<Color>(aType));
}

std::string Layer::GetText() { return GetVariableValue<std::string>(Xml::VariableType::Text); }
void Layer::SetText(const std::string& aText) { SetVariableValue(Xml::VariableType::Text, aText, true); }
