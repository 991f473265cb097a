/*
 * Sets a toggle from a bound bool, and on enabling lets it join a group named in toggleGroup.
 * OnEnable climbs from the object itself to the root of the tree and compares names.
 */
#include "screens/framework/presenters/TogglePresenter.h"

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

REGISTER_COMPONENT(TogglePresenter);

void TogglePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("toggleSource", toggleSource)("setIsOnWithoutNotify", setIsOnWithoutNotify)("toggleGroup", toggleGroup);
}

void TogglePresenter::UIRefreshDerived() {
    auto* toggle = GetObject().Get<Toggle>();
    if (!toggle) return;
    if (setIsOnWithoutNotify) {
        toggle->SetOn(GetPropertyValue<bool>());
    } else {
        toggle->SetOnSilently(GetPropertyValue<bool>());
    }
}

void TogglePresenter::OnEnable() {
    auto* toggle = GetObject().Get<Toggle>();
    if (!toggle || toggleGroup.empty()) return;
    LogInfo(GetName() + ": Getting Toggle Groups");
    ToggleGroup* outermost = nullptr;
    for (const SceneObject* object = &GetObject(); object; object = object->GetParent()) {
        auto* group = object->Get<ToggleGroup>();
        if (!group) continue;
        LogInfo(GetName() + ": Found Toggle Group: " + object->GetName());
        // No break, so of several enclosing groups with this name the outermost wins.
        if (object->GetName() == toggleGroup) outermost = group;
    }
    // Without a match the toggle keeps the group it had.
    if (outermost) toggle->SetGroup(outermost);
}
