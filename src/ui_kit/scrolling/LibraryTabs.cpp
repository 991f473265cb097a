/*
 * Puts the tab bar at its resting depth or at the padded top of the view, whichever is deeper;
 * without a slideshow only the latter counts.
 */
#include "ui_kit/scrolling/LibraryTabs.h"

#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"

REGISTER_COMPONENT(LibraryTabs);

void LibraryTabs::Describe(Fields& fields) {
    StickyBar::Describe(fields);
    fields("padding", mPadding)("restingPlace", mRestingPlace);
}

void LibraryTabs::Place(float scrolled, bool hasSlideshow) {
    const float rest = mRestingPlace ? FindDepth(*mRestingPlace) : mMinY;
    const float sticking = scrolled + mPadding;
    // With rest 300 and padding 10 it lies 300 deep at 200 scrolled, and 410 deep at 400.
    SetAnchoredY(GetRect(), -(hasSlideshow ? std::max(rest, sticking) : sticking));
}
