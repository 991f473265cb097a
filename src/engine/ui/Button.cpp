/*
 * Taps, submits and the "Click" operation all go through Click, which checks CanInteract first.
 */
#include "ui/Button.h"

#include "scene/ComponentType.h"

void Button::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields("onClick", onClick);
    fields.Operation("Click", &Button::Click);
}

void Button::Click() {
    if (CanInteract()) onClick();
}

REGISTER_COMPONENT(Button);
