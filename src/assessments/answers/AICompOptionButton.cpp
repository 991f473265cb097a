/*
 * Keeps the label's colour in step with its toggle: the change event, joined once at creation,
 * does the painting.
 */
#include "assessments/answers/AICompOptionButton.h"

#include "scene/ComponentType.h"
#include "text/Text.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(AICompOptionButton);

void AICompOptionButton::Describe(Fields& f) {
    Component::Describe(f);
    f("toggle", toggle)("textUI", textUI);
    f("selectedFontColor", selectedFontColor)("unselectedFontColor", unselectedFontColor);
}

void AICompOptionButton::OnCreate() { toggle->onValueChanged.Add(this, &AICompOptionButton::PaintLabel); }

// Runs at every enabling, so a choice set before the button is activated gets lost.
void AICompOptionButton::OnEnable() { toggle->SetOn(false); }

void AICompOptionButton::PaintLabel(bool isOn) {
    textUI->SetColor(isOn ? selectedFontColor : unselectedFontColor);
}
