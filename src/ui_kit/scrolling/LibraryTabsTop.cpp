/*
 * Places the header's ground by how far the content has scrolled, and stretches its two clouds to
 * match. With a slideshow the ground passes through three stages: waiting, coming down, staying.
 * Without one it stays at the top of the view from the start, with the clouds at 0.
 */
#include "ui_kit/scrolling/LibraryTabsTop.h"

#include "base/Logging.h"
#include "base/Numbers.h"
#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"

REGISTER_COMPONENT(LibraryTabsTop);

void LibraryTabsTop::Describe(Fields& fields) {
    StickyBar::Describe(fields);
    fields("height", mHeight)("topCloud1", mTopCloud1)("topCloud2", mTopCloud2);
}

void LibraryTabsTop::Place(float scrolled, bool hasSlideshow) {
    hasSlideshow ? OnSlideShowEnabled(scrolled) : OnSlideShowDisabled(scrolled);
}

void LibraryTabsTop::OnSlideShowEnabled(float scrolled) {
    float y = -(scrolled + mHeight);
    if (scrolled < mMinY - 2 * mHeight) {
        y = 0;
    } else if (scrolled < mMinY - mHeight) {
        // With `minY` 500 and `height` 100, this runs from 300 to 400 scrolled and y from -300 to
        // -500. At 300 the lower edge is just at the view's top, so the jump from 0 isn't seen; at
        // 400 it meets the last stage without one.
        y = -(2 * scrolled + 2 * mHeight - mMinY);  // at twice the speed of the content
    }
    SetAnchoredY(GetRect(), y);

    // While the content is pulled down below the view's top, the clouds reach down by the same
    // distance, with no limit.
    if (scrolled < 0) return SetBottom(scrolled);
    const float rest = mMinY + y - 2 * mHeight;
    // In that example y = -400 gives a rest of -100 and a bottom of -50; from y = -500 on it stays
    // at -100, the full height.
    const float bottom = y < 0 ? std::min(std::max(rest / 2, -mHeight), 0.0f) : 0;
    // Only while the clouds move: a line for every scrolled frame would crowd all else out of the log.
    if (bottom != mBottom) LogInfo("CloudBottom: " + Numbers::ToText(rest));
    SetBottom(bottom);
}

void LibraryTabsTop::OnSlideShowDisabled(float scrolled) {
    SetAnchoredY(GetRect(), -(scrolled + mHeight));
    SetBottom(0);
}

void LibraryTabsTop::SetBottom(float bottom) {
    mBottom = bottom;
    for (const auto& cloud : {mTopCloud1, mTopCloud2}) {
        if (cloud) cloud->SetOffsets({cloud->GetOffsetMin().x, bottom}, cloud->GetOffsetMax());
    }
}
