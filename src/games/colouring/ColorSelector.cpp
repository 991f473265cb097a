/*
 * Ties a colour to the toggle on the same object and reports when it is chosen. The toggle going
 * on, a tap on it while it is on, and Select all end in EventColorSelected; ShowChosen changes the
 * look alone.
 */
#include "games/colouring/ColorSelector.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(ColorSelector);

void ColorSelector::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("image", mImage);
    fields.Value("color", &ColorSelector::GetColor);
}

void ColorSelector::OnCreate() {
    mToggle = GetObject().Get<Toggle>();
    if (!mToggle) return;
    mToggle->onValueChanged.Add(this, &ColorSelector::OnToggleClicked);
    // Such a tap changes no value, so onValueChanged stays quiet and the choice has to be reported
    // from here.
    mToggle->onChosenAgain.Add(*this, [this] { EventColorSelected(this); });
}

bool ColorSelector::IsInteractable() const { return mToggle && mToggle->IsInteractable(); }

void ColorSelector::SetInteractable(bool isInteractable) {
    if (mToggle) mToggle->SetInteractable(isInteractable);
}

void ColorSelector::SetColor(Color aColor) {
    mColor = aColor;
    if (mImage) mImage->SetColor(aColor);
}

void ColorSelector::Select() {
    // Switched silently, so that the line below reports exactly once, even if the toggle was on
    // before.
    ShowChosen(true);
    OnToggleClicked(true);
}

void ColorSelector::ShowChosen(bool isChosen) {
    if (mToggle) mToggle->SetOnSilently(isChosen);
}

void ColorSelector::OnToggleClicked(bool aIsOn) {
    // Going off isn't news: in a group, the swatch that goes on reports itself.
    if (aIsOn) EventColorSelected(this);
}
