/*
 * Switches an image on while the card is pressed and off on release or disabling; without an image
 * it does nothing.
 */
#include "ui_kit/widgets/ProfileSelectorSelectButton.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(ProfileSelectorSelectButton);

void ProfileSelectorSelectButton::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("selectImage", mSelectImage);
}

void ProfileSelectorSelectButton::ShowPressed(bool isPressed) {
    if (mSelectImage) mSelectImage->SetActive(isPressed);
}
