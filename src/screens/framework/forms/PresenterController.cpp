/*
 * Collects the values of a form into the parameters of queries. Controllers read a widget on their
 * own object in GetParams and pass the value to param.Give, which adds the query and parameter
 * names; without the widget they give nothing. GatherParams finds such sources among the
 * components of the chosen objects and adds what they give to one list.
 */
#include "screens/framework/forms/PresenterController.h"

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "text/Text.h"
#include "ui/Dropdown.h"
#include "ui/TextInput.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

namespace {

class DropdownController : public PresenterController {
    void Describe(Fields& f) override {
        PresenterController::Describe(f);
        f("useIndex", mUsesIndex);
    }
    SourceParams GetParams() const override {
        const auto* dropdown = GetObject().Get<Dropdown>();
        if (!dropdown) return {};
        const Dropdown::Option& option = dropdown->GetChosen();
        // An option's own value goes first. Without one, useIndex decides between the dropdown's
        // number, sent as text such as "2", and the text of the option.
        if (!option.value.empty()) return param.Give(option.value);
        return param.Give(mUsesIndex ? std::to_string(dropdown->GetValue()) : option.text);
    }

    bool mUsesIndex = false;
};

class InputFieldController : public PresenterController {
    SourceParams GetParams() const override {
        const auto* input = GetObject().Get<TextInput>();
        // Typed text is masked in the log whatever the parameter is called.
        return input ? param.Give(input->GetText(), "***") : SourceParams();
    }
};

class TextController : public PresenterController {
    SourceParams GetParams() const override {
        const auto* label = GetObject().Get<Text>();
        return label ? param.Give(label->GetText()) : SourceParams();
    }
};

class ToggleController : public PresenterController {
    SourceParams GetParams() const override {
        const auto* toggle = GetObject().Get<Toggle>();
        // A toggle that is off gives false, not an empty answer.
        return toggle ? param.Give(toggle->IsOn()) : SourceParams();
    }
};

// Goes depth first, so toggles keep the order of the tree. An inactive child hides its whole
// branch, and a toggle on the starting object itself isn't taken.
void AddShownToggles(const SceneObject& object, std::vector<Toggle*>& toggles) {
    for (const SceneObject* child : object.GetChildren()) {
        if (!child->IsActive()) continue;
        if (auto* toggle = child->Get<Toggle>()) toggles.push_back(toggle);
        AddShownToggles(*child, toggles);
    }
}

}  // namespace

REGISTER_COMPONENT(DropdownController);
REGISTER_COMPONENT(InputFieldController);
REGISTER_COMPONENT(StringController);
REGISTER_COMPONENT(TextController);
REGISTER_COMPONENT(ToggleController);
REGISTER_COMPONENT(ToggleGroupController);

void PresenterController::Describe(Fields& f) {
    Component::Describe(f);
    f("param", param);
}

void StringController::Describe(Fields& f) {
    PresenterController::Describe(f);
    f("value", value);
}

SourceParams ToggleGroupController::GetParams() const {
    const auto ids = GetSelectedIds();
    // Without group and toggles the value is empty; with toggles that are all off it is a list
    // without items. The two cases stay distinct up to here.
    return param.Give(ids ? QueryParams::ListOf(*ids) : Value());
}

std::optional<std::vector<std::string>> ToggleGroupController::GetSelectedIds() const {
    std::vector<Toggle*> toggles;
    // With a group the answer is a list even if the group has no toggles; just the search below
    // can end in nullopt.
    if (const auto* group = GetObject().Get<ToggleGroup>()) {
        toggles = group->GetToggles();
    } else {
        AddShownToggles(GetObject(), toggles);
        if (toggles.empty()) return std::nullopt;
    }
    std::vector<std::string> ids;
    for (const Toggle* toggle : toggles) {
        const auto* id = toggle->GetObject().Get<ToggleIdPresenter>();
        // A toggle that is on but has no ToggleIdPresenter beside it is left out, as there is no
        // id to send.
        if (toggle->IsOn() && id) ids.push_back(id->GetValue());
    }
    return ids;
}

std::shared_ptr<QueryParamList> GatherParams(const std::vector<Ref<SceneObject>>& objects,
                                             SceneObject& button) {
    auto params = std::make_shared<QueryParamList>();
    // Two passes over the same objects: first the sources that are presenters, then the rest. A
    // controller thus overrides a presenter for the same parameter, even if its object stands
    // earlier in the list.
    for (const bool wantsPresenters : {true, false}) {
        // The button stands in just for an empty list; a list whose references are all unset
        // gathers nothing. The conditional makes a temporary vector, which lives until the loop
        // ends.
        for (const auto& object : objects.empty() ? std::vector{Ref(&button)} : objects) {
            if (!object) continue;
            for (const Component* component : object->GetComponents()) {
                const auto* source = dynamic_cast<const IPresenterParamSource*>(component);
                const auto* presenter = dynamic_cast<const Presenter*>(component);
                if (!source || (presenter != nullptr) != wantsPresenters) continue;
                const std::string name = presenter ? presenter->ToString() : component->GetPath();
                // A "Trying" line without its "OK" names the source at which gathering broke off.
                LogInfo("Trying Presenter: " + name);
                params->AddParam(*source);
                LogInfo("Presenter OK: " + name);
            }
        }
    }
    return params;
}
