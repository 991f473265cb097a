/*
 * Tints a cell and reports the pointer's entry with the cell's index, but just while the pointer
 * is down, so that mere hovering doesn't extend a selection.
 */
#include "games/word_finder/ItemWordNode.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(ItemWordNode);

void ItemWordNode::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("background", mImageBackground);
    fields.Operation("SetVisible", &ItemWordNode::SetVisible);
}

void ItemWordNode::SetVisible(bool aValid) {
    if (mImageBackground) mImageBackground->SetColor({0, 1, 1, aValid ? 0.5f : 0});
}

void ItemWordNode::OnPointerEnter(const PointerEvent&) {
    if (Pointer::IsDown()) EventPointerEnter(mIndex);
}
