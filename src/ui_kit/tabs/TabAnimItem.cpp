/*
 * Registers the tab item and describes `opened` as a field.
 */
#include "ui_kit/tabs/TabAnimItem.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(TabAnimItem);

void TabAnimItem::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("opened", opened);
}
