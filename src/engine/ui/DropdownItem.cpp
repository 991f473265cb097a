/*
 * Lists a row's toggle, text and image as named fields after those of Component.
 */
#include "ui/DropdownItem.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "text/Text.h"
#include "ui/Toggle.h"

void DropdownItem::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("toggle", toggle)("text", text)("image", image);
}

REGISTER_COMPONENT(DropdownItem);
