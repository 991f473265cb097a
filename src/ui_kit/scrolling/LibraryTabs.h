#pragma once

#include "ui_kit/scrolling/StickyBar.h"

// The library's tab bar: rests under the banner, then stays `padding` below the top of the viewport.
class LibraryTabs : public StickyBar {
public:
    void Describe(Fields& fields) override;

protected:
    void Place(float scrolled, bool hasSlideshow) override;

private:
    float mPadding = 0;
};
