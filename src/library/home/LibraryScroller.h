#pragma once

#include "scene/Routine.h"
#include "screens/framework/navigation/PresenterScreen.h"

class RectTransform;
class ScrollView;

// Where the library's list stands after a load. It stays where it is for someone who comes back from a book.
// Other covers are shown from the first one, and on any tab but the first the banner makes room for them.
class LibraryScroller : public Component {
public:
    void Describe(Fields& f) override;

    void ScrollToTop();
    // After the next load.
    static void StartAtTop() { startsAtTop = true; }
    void ShowFirstCovers() { mShowsOtherCovers = true; }

protected:
    void OnCreate() override;
    void OnFrame() override { FollowBanner(); }

private:
    void OnBeforeLoad(PresenterScreen::BeforeLoadState& state);
    void OnPresenterScreenLoaded(PresenterScreen* screen);
    void FollowBanner();
    float GetBannerHeight() const;  // 0 while it is hidden
    void ScrollTo(float distance);
    Routine Glide(float from, float to);

    static inline bool startsAtTop = false;

    Ref<ScrollView> mContentScroll;
    Ref<RectTransform> mBanner;
    float mBannerHeight = 0;  // that the covers have made room for
    float mScrolled = 0;      // before the load, like the next
    bool mWasShown = false;
    bool mIsGliding = false;
    bool mShowsOtherCovers = false;
};
