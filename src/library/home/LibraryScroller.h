#pragma once

#include "screens/framework/navigation/PresenterScreen.h"

class ScrollView;

// Where the library's list stands after its content has changed.
class LibraryScroller : public Component {
public:
    void Describe(Fields& f) override;

    void ScrollToTop();
    // At the next load of the library, which is then loaded once more.
    static void ScrollToTopWithRefresh() { setScrollPositionOnEnable = true; }

protected:
    void OnCreate() override;

private:
    void OnBeforeLoad(PresenterScreen::BeforeLoadState& state);
    void OnPresenterScreenLoaded();
    void ShowFirstCovers(float scrolled);

    static inline bool setScrollPositionOnEnable = false;

    Ref<ScrollView> mContentScroll;
    Ref<SceneObject> mBanner;
    float mBannerHeight = 0;               // how far the list moves until the tabs stick
    std::optional<float> mScrolledForTab;  // from before another tab is loaded
};
