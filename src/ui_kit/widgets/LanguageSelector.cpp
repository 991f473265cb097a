/*
 * Joins the toggle of its object to the parent's group and shows its state through two labels and
 * a colour. The state is applied on the toggle's event and again each frame, so a change made
 * without an event shows as well.
 */
#include "ui_kit/widgets/LanguageSelector.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Graphic.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

REGISTER_COMPONENT(LanguageSelector);

void LanguageSelector::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("labelNormal", labelNormal)("labelSelected", labelSelected);
    fields("graphic", mGraphic)("normalColor", normalColor)("selectedColor", selectedColor);
}

void LanguageSelector::OnCreate() {
    // ShowState uses both labels unchecked. Without either one the toggle stays null, which keeps
    // the handler from being added and OnFrame from calling it.
    if (labelNormal && labelSelected) thisToggle = GetObject().Get<Toggle>();
    if (!thisToggle) return;
    if (const SceneObject* parent = GetObject().GetParent()) thisToggle->SetGroup(parent->Get<ToggleGroup>());
    thisToggle->onValueChanged.Add(this, &LanguageSelector::ShowState);
}

void LanguageSelector::OnFrame() {
    if (thisToggle) ShowState(thisToggle->IsOn());
}

// The toggle shows and hides its mark itself.
void LanguageSelector::ShowState(bool aIsOn) {
    labelNormal->SetActive(!aIsOn);
    labelSelected->SetActive(aIsOn);
    // The graphic is optional, unlike the labels.
    if (mGraphic) mGraphic->SetColor(aIsOn ? selectedColor : normalColor);
}
