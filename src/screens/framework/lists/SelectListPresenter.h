#pragma once

#include <map>

#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/presenters/TogglePresenter.h"

class Toggle;

// The toggle of one item of a `SelectListPresenter`.
class SelectTogglePresenter : public TogglePresenter {
public:
    Binding<std::string> id;

    void Describe(Fields& f) override;
    std::string GetId() const { return GetPropertyValue<std::string>(id); }

protected:
    void OnCreate() override;
};

// A list of toggles. The one with the id "any" stands for all the others together.
class SelectListPresenter : public ListPresenter {
public:
    std::map<std::string, bool> GetToggleStates() const;  // by id

    void ToggleValueChanged(const std::string& id, bool isOn);
    void SelectAll(bool isOn);
    bool AllSelected() const;  // "any" aside
    void SetAnySelected(bool isOn);

private:
    std::vector<std::pair<std::string, Toggle*>> GetToggles() const;
};
