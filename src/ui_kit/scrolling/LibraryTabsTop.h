#pragma once

#include "ui_kit/scrolling/StickyBar.h"

// The ground of the library's header, whose pivot is its lower edge. It waits above the content while the
// banner is seen, comes down as that leaves, and then stays at the top of the viewport. Two clouds hang from
// it.
class LibraryTabsTop : public StickyBar {
public:
    void Describe(Fields& fields) override;

protected:
    void Place(float scrolled, bool hasSlideshow) override;

private:
    void OnSlideShowEnabled(float scrolled);
    void OnSlideShowDisabled(float scrolled);
    void SetBottom(float bottom);  // of both clouds

    float mHeight = 0;
    Ref<RectTransform> mTopCloud1;
    Ref<RectTransform> mTopCloud2;
    float mBottom = 0;
};
