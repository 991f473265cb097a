#include "ui_kit/scrolling/LibraryTabs.h"

#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"

REGISTER_COMPONENT(LibraryTabs);

void LibraryTabs::Describe(Fields& fields) {
    StickyBar::Describe(fields);
    fields("padding", mPadding);
}

void LibraryTabs::Place(float scrolled, bool hasSlideshow) {
    const float sticking = scrolled + mPadding;
    SetAnchoredY(GetRect(), -(hasSlideshow ? std::max(mMinY, sticking) : sticking));
}
