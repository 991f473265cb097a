#include "library/home/LibraryScroller.h"

#include <algorithm>

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(LibraryScroller);

void LibraryScroller::Describe(Fields& f) {
    Component::Describe(f);
    f("contentScroll", mContentScroll)("banner", mBanner)("bannerHeight", mBannerHeight);
    f.Operation("ScrollToTop", &LibraryScroller::ScrollToTop);
    f.Operation("OnPresenterScreenLoaded", &LibraryScroller::OnPresenterScreenLoaded);
}

void LibraryScroller::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &LibraryScroller::OnBeforeLoad);
}

void LibraryScroller::ScrollToTop() {
    if (!mContentScroll) return;
    mContentScroll->StopMovement();
    mContentScroll->SetVerticalPosition(1);
}

void LibraryScroller::OnBeforeLoad(PresenterScreen::BeforeLoadState& state) {
    const bool isOtherTab =
        state.screenTab != -1 && state.screenTab != GetObject().Get<PresenterScreen>()->currentTab;
    if (isOtherTab && mContentScroll)
        mScrolledForTab = IsRunning() ? mContentScroll->GetContent()->GetAnchoredPosition().y : 0;
}

void LibraryScroller::OnPresenterScreenLoaded() {
    if (const auto scrolled = std::exchange(mScrolledForTab, std::nullopt)) ShowFirstCovers(*scrolled);
    if (!std::exchange(setScrollPositionOnEnable, false)) return;
    ScrollToTop();
    if (const auto* screen = PresenterNavigator::GetActivePresenterScreen())
        PresenterNavigator::OpenScreen(screen->GetName());
}

// A banner that was scrolled away stays away, so that the tabs remain under the finger that chose one.
void LibraryScroller::ShowFirstCovers(float scrolled) {
    ScrollToTop();
    const float hidden =
        mContentScroll->GetContent()->GetHeight() - mContentScroll->GetViewport()->GetHeight();
    if (!mBanner || !mBanner->IsActive() || hidden <= 0) return;
    mContentScroll->SetVerticalPosition(1 -
                                        std::clamp(scrolled, 0.0f, std::min(mBannerHeight, hidden)) / hidden);
}
