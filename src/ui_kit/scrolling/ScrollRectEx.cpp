/*
 * Lets the scroll view handle a drag first, then raises the event for its listeners.
 */
#include "ui_kit/scrolling/ScrollRectEx.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(ScrollRectEx);

void ScrollRectEx::Describe(Fields& fields) {
    ScrollView::Describe(fields);
    fields("onDrag", Drag);
}

void ScrollRectEx::OnDrag(const PointerEvent& aPointer) {
    ScrollView::OnDrag(aPointer);
    Drag();
}
