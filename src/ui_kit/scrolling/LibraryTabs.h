#pragma once

#include "ui_kit/scrolling/StickyBar.h"

// The library's tab bar: rests under the banner, at `minY` or over its `restingPlace` below its own parent's
// top, then stays `padding` below the top of the viewport.
class LibraryTabs : public StickyBar {
public:
    void Describe(Fields& fields) override;

protected:
    void Place(float scrolled, bool hasSlideshow) override;

private:
    void OnFrame() override { Follow(); }  // the banner's height changes with the window's

    float mPadding = 0;
    Ref<RectTransform> mRestingPlace;
};
