/*
 * Adds quitting to the clicks of a button once, at creation.
 */
#include "ui_kit/widgets/ExitButton.h"

#include "device/Application.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"

REGISTER_COMPONENT(ExitButton);

void ExitButton::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("button", button);
}

void ExitButton::OnCreate() {
    // A button set in the scene goes before the one on this object.
    if (!button) button = GetObject().Get<Button>();
    if (button) button->onClick.Add(Application::Quit);
}
