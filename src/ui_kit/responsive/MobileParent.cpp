/*
 * Moves its object to the place given for the device's shape, or back to the authored one, which
 * is recorded on creation before a move can change it.
 */
#include "ui_kit/responsive/MobileParent.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(MobileParent);

void MobileParent::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("tabletParent", mTablet.parent)("tabletOrder", mTablet.order);
    fields("mobileParent", mMobile.parent)("mobileOrder", mMobile.order);
}

void MobileParent::OnCreate() {
    mAuthored = {GetObject().GetParent(), static_cast<int>(GetObject().GetSiblingIndex())};
}

void MobileParent::Move(const Place& place) {
    const Place& chosen = place.parent || place.order >= 0 ? place : mAuthored;
    // The parent comes first, because the sibling index counts within it. An order without a
    // parent applies under the authored parent.
    if (const auto parent = chosen.parent ? chosen.parent : mAuthored.parent)
        GetObject().SetParent(*parent, false);
    if (chosen.order >= 0) GetObject().SetSiblingIndex(static_cast<std::size_t>(chosen.order));
}
