/*
 * Holds the toggles that belong together and switches the rest off when one goes on. Toggle itself
 * calls the private methods: it joins and leaves through Add and Remove, and its Set calls
 * SwitchOthersOff. Loops that change toggles run over the copy from GetToggles, so a listener that
 * makes a toggle join or leave doesn't disturb them.
 */
#include "ui/ToggleGroup.h"

#include "scene/ComponentType.h"
#include "ui/Toggle.h"

void ToggleGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Operation("SetAllOff", &ToggleGroup::SetAllOff);
}

std::vector<Toggle*> ToggleGroup::GetToggles() const {
    std::vector<Toggle*> toggles;
    for (const auto& toggle : mToggles) {
        if (toggle) toggles.push_back(toggle.Get());
    }
    return toggles;
}

// The first in joining order, or null when none is on.
Toggle* ToggleGroup::GetOn() const {
    for (Toggle* toggle : GetToggles()) {
        if (toggle->IsOn()) return toggle;
    }
    return nullptr;
}

void ToggleGroup::SetAllOff() {
    for (Toggle* toggle : GetToggles()) toggle->SetOn(false);
}

void ToggleGroup::Add(Toggle& toggle) {
    // Members that no longer exist are dropped here, so the list doesn't keep growing with empty
    // references.
    std::erase_if(mToggles, [](const auto& member) { return !member; });
    if (std::find(mToggles.begin(), mToggles.end(), &toggle) == mToggles.end())
        mToggles.emplace_back(&toggle);
}

void ToggleGroup::Remove(Toggle& toggle) { std::erase(mToggles, &toggle); }

void ToggleGroup::SwitchOthersOff(const Toggle& toggle, bool notifies) {
    for (Toggle* other : GetToggles()) {
        if (other == &toggle) continue;
        // Going off never calls back into the group, so this can't recurse. Those already off
        // return early and report nothing.
        notifies ? other->SetOn(false) : other->SetOnSilently(false);
    }
}

REGISTER_COMPONENT(ToggleGroup);
