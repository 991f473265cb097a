/*
 * Keeps the "any" toggle in step with the others. A change of one toggle goes to the nearest list
 * above it, which sets either all toggles or just "any". It sets them silently, so that its own
 * writes don't come back as further changes. No state is stored: each call gathers the toggles
 * anew.
 */
#include "screens/framework/lists/SelectListPresenter.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Toggle.h"

namespace {

constexpr std::string_view anyId = "any";

}  // namespace

REGISTER_COMPONENT(SelectTogglePresenter);
REGISTER_COMPONENT(SelectListPresenter);

void SelectTogglePresenter::Describe(Fields& f) {
    TogglePresenter::Describe(f);
    f("id", id);
}

void SelectTogglePresenter::OnCreate() {
    TogglePresenter::OnCreate();
    auto* toggle = GetObject().Get<Toggle>();
    if (!toggle) return;
    toggle->onValueChanged.Add(*this, [this](bool isOn) {
        // Looked up at each change, so the toggle reports to the list that it lies under at that
        // moment.
        if (auto* list = GetObject().GetAbove<SelectListPresenter>()) list->ToggleValueChanged(GetId(), isOn);
    });
}

std::map<std::string, bool> SelectListPresenter::GetToggleStates() const {
    std::map<std::string, bool> states;
    for (const auto& [id, toggle] : GetToggles()) states[id] = toggle->IsOn();
    return states;
}

void SelectListPresenter::ToggleValueChanged(const std::string& id, bool isOn) {
    if (id.empty()) return;
    // With a on and b off, turning b on makes `AllSelected` true and ticks "any"; turning a off
    // again unticks "any" and leaves b alone.
    id == anyId ? SelectAll(isOn) : SetAnySelected(AllSelected());
}

void SelectListPresenter::SelectAll(bool isOn) {
    for (const auto& [id, toggle] : GetToggles()) toggle->SetOnSilently(isOn);
}

bool SelectListPresenter::AllSelected() const {
    return std::ranges::all_of(GetToggles(),
                               [](const auto& each) { return each.first == anyId || each.second->IsOn(); });
}

void SelectListPresenter::SetAnySelected(bool isOn) {
    for (const auto& [id, toggle] : GetToggles()) {
        if (id == anyId) toggle->SetOnSilently(isOn);
    }
}

std::vector<std::pair<std::string, Toggle*>> SelectListPresenter::GetToggles() const {
    std::vector<std::pair<std::string, Toggle*>> toggles;
    for (const auto* presenter : GetObject().GetAllBelow<SelectTogglePresenter>()) {
        auto* toggle = presenter->GetObject().Get<Toggle>();
        // Toggles in inactive items neither count towards "any" nor change with it.
        if (toggle && presenter->GetObject().IsActiveBelow(GetObject())) {
            toggles.emplace_back(presenter->GetId(), toggle);
        }
    }
    return toggles;
}
