/*
 * Carries the scroll position over a load and keeps the covers in place between loads. Before a
 * load it records where the list stood and whether it was being shown; once the load is done it
 * either puts that position back or glides to the place for other covers. In between, each frame
 * compares the banner's height with the one last accounted for and shifts the list by the
 * difference. The glide and this correction both move the same content, so a flag keeps the second
 * one quiet while the first runs.
 */
#include "library/home/LibraryScroller.h"

#include <algorithm>

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(LibraryScroller);

void LibraryScroller::Describe(Fields& f) {
    Component::Describe(f);
    f("contentScroll", mContentScroll)("banner", mBanner);
    f.Operation("ScrollToTop", &LibraryScroller::ScrollToTop);
    f.Operation("ShowFirstCovers", &LibraryScroller::ShowFirstCovers);
    f.Operation("OnPresenterScreenLoaded", &LibraryScroller::OnPresenterScreenLoaded);
    f.Operation("OnPresenterScreenRenewed", &LibraryScroller::FollowBanner);
}

void LibraryScroller::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &LibraryScroller::OnBeforeLoad);
}

void LibraryScroller::OnBeforeLoad(PresenterScreen::BeforeLoadState& state) {
    // A tab of -1 means that the load names none. Only a load that names a tab other than the open
    // one counts as a change of covers.
    if (state.screenTab != -1 && state.screenTab != GetObject().Get<PresenterScreen>()->currentTab)
        ShowFirstCovers();
    mWasShown = IsRunning();
    if (mContentScroll) mScrolled = mContentScroll->GetContent()->GetAnchoredPosition().y;
}

void LibraryScroller::OnPresenterScreenLoaded(PresenterScreen* screen) {
    // Measured anew before anything is scrolled, or the next frame would take the change of height
    // for growth and shift the list a second time.
    mBannerHeight = GetBannerHeight();
    mIsGliding = false;
    if (std::exchange(mShowsOtherCovers, false)) {
        // With a banner of 200, a list at 500 starts from 200 and one at 80 starts from 80. The
        // first tab then stays at that place, while any other tab glides on to 200. If the list
        // was not being shown before, there is no glide: it is put at its end position directly.
        const float from = mWasShown ? std::clamp(mScrolled, 0.0f, mBannerHeight) : 0;
        const float to = screen->currentTab == 0 ? from : mBannerHeight;
        StopRoutines();
        StartRoutine(Glide(mWasShown ? from : to, to));
    } else {
        ScrollTo(mScrolled);  // a masonry returns to its top when another one was shown meanwhile
    }
    // This comes last so that it wins over both branches, and it also stops a glide that was
    // started just above. The flag is shared by all instances and is used up by one load.
    if (std::exchange(startsAtTop, false)) ScrollToTop();
}

// The covers stay where they are when the banner above them comes, goes or takes another height.
void LibraryScroller::FollowBanner() {
    // During a glide the growth counts as 0 and mBannerHeight stays as it was, so a change in that
    // time is not lost but is made up for after the glide.
    const float growth = mIsGliding ? 0 : GetBannerHeight() - mBannerHeight;
    mBannerHeight += growth;
    if (!mContentScroll || growth == 0) return;
    const float scrolled = mContentScroll->GetContent()->GetAnchoredPosition().y;
    // On the first tab a list at its very top is not moved, so a banner that appears there can be
    // seen. Elsewhere a list at 50 whose banner of 200 goes away would land at -150, and is held
    // at 0.
    if (GetObject().Get<PresenterScreen>()->currentTab != 0 || scrolled > 0)
        ScrollTo(std::max(scrolled + growth, 0.0f));
}

float LibraryScroller::GetBannerHeight() const {
    return mBanner && mBanner->GetObject().IsActiveInTree() ? mBanner->GetHeight() : 0;
}

void LibraryScroller::ScrollToTop() {
    StopRoutines();
    // A glide that is stopped midway never reaches the line that clears this flag, and
    // FollowBanner would stay idle if it were left set.
    mIsGliding = false;
    ScrollTo(0);
}

void LibraryScroller::ScrollTo(float distance) {
    if (!mContentScroll) return;
    mContentScroll->StopMovement();
    RectTransform& content = *mContentScroll->GetContent();
    content.SetAnchoredPosition({content.GetAnchoredPosition().x, distance});
    // The bars move in the same frame, or the banner shows through the header.
    mContentScroll->onValueChanged(mContentScroll->GetNormalizedPosition());
}

// The remaining distance shrinks with the square of the remaining time, so the list slows down
// towards its end. From 0 to 200, half the time leaves a quarter of the way, which puts the list
// at 150. Equal ends skip the loop.
Routine LibraryScroller::Glide(float from, float to) {
    constexpr float duration = 0.3f;
    mIsGliding = true;
    for (float left = from == to ? 0 : 1; left > 0; left -= Clock::GetDelta() / duration) {
        ScrollTo(to + (from - to) * left * left);
        co_await NextFrame();
    }
    // The last step usually takes the remaining time below 0 and ends the loop short of the
    // target, so the exact place is set here.
    ScrollTo(to);
    mIsGliding = false;
}
