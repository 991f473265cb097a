/*
 * Makes the items of a list the panels of a `ScrollSnap` and goes to the next one on a timer. When
 * the list is refreshed, the indicators are matched to it, the panels are added and the first
 * panel is chosen. The snap's own events hold the timer while a panel is being chosen or changed
 * and restart it afterwards. Each frame compares the clock with the deadline in `mTimer`, which
 * going on or back by hand moves as well.
 */
#include "ui_kit/slideshow/Slideshow.h"

#include "base/Clock.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/ListPresenter.h"
#include "ui/RectTransform.h"
#include "ui/ScrollSnap.h"
#include "ui_kit/slideshow/SlideshowItemPresenter.h"

REGISTER_COMPONENT(Slideshow);

void Slideshow::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("scrollSnap", mScrollSnap)("list", mItemListPresenter)("resizeContentOnEnable",
                                                                  mResizeContentOnEnable);
    fields("indicatorRoot", mIndicatorRoot)("indicatorTemplate", mIndicatorTemplate);
    fields("autoSwitch", mAutoSwitch)("switchTime", mSwitchTime)("isAvatarSlideshow", mIsAvatarSlideshow);
    fields.Operation("ShowNext", &Slideshow::ShowNext)
        .Operation("ShowPrev", &Slideshow::ShowPrev)
        .Operation("ResetAutoSwitch", &Slideshow::ResetAutoSwitch);
}

// Not on start: a screen fills its lists before it is shown.
void Slideshow::OnCreate() {
    // A scroll snap set on the component wins over one on the same object. With neither, no event
    // is subscribed to.
    if (!mScrollSnap) mScrollSnap = GetObject().Get<ScrollSnap>();
    if (!mScrollSnap) return;
    if (mItemListPresenter) mItemListPresenter->EventUIRefreshed.Add(this, &Slideshow::OnItemListRefreshed);
    // The first two events set `mUserOverride` and the last two clear it, so the timer cannot fire
    // between them.
    mScrollSnap->onPanelSelecting.Add(this, &Slideshow::OnInteractStart);
    mScrollSnap->onPanelChanging.Add(this, &Slideshow::OnInteractStart);
    mScrollSnap->onPanelSelected.Add(this, &Slideshow::OnInteractEnd);
    mScrollSnap->onPanelChanged.Add(this, &Slideshow::OnInteractEnd);
    auto* scaler = mResizeContentOnEnable ? GetObject().GetAbove<UIScaler>() : nullptr;
    if (scaler) scaler->EventSizeChanged.Add(this, &Slideshow::ResizeContent);
}

void Slideshow::OnEnable() {
    ResetAutoSwitch();
    if (mResizeContentOnEnable) ResizeContent();
}

// Going on

void Slideshow::OnFrame() {
    // The deadline counts only while the user is not interacting, and `OnInteractEnd` moves it a
    // full interval on.
    const bool isDue = mAutoSwitch && !mUserOverride && mTimer < Clock::GetTime();
    // With fewer than three panels it does not go on by itself, though `ShowNext` and `ShowPrev`
    // still work.
    if (isDue && mScrollSnap && mScrollSnap->GetPanelCount() >= 3) AutoSwitch();
}

// The timer is a moment, not a countdown: at clock 12 with a switch time of 5, it is due once the
// clock has passed 17.
void Slideshow::ResetAutoSwitch() { mTimer = Clock::GetTime() + mSwitchTime; }

void Slideshow::ShowNext() {
    ResetAutoSwitch();
    if (mScrollSnap) mScrollSnap->GoToNextPanel();
}

void Slideshow::ShowPrev() {
    ResetAutoSwitch();
    if (mScrollSnap) mScrollSnap->GoToPreviousPanel();
}

void Slideshow::OnInteractEnd() {
    mUserOverride = false;
    ResetAutoSwitch();
}

// Panels

void Slideshow::OnItemListRefreshed() {
    if (!mScrollSnap) return;
    const auto items = GetObject().GetAllBelow<ListItemPresenter>();
    MatchIndicators(items.size());
    if (items.empty()) return;
    for (const ListItemPresenter* item : items) {
        // Adding at the current count puts each panel at the end, which keeps the order of the
        // items.
        mScrollSnap->AddPanel(item->GetObject(), mScrollSnap->GetPanelCount());
        item->GetRect().SetScale({1, 1});
    }
    // Must follow the loop, since it sizes the panels that the snap already holds.
    if (mResizeContentOnEnable) ResizeContent();
    mScrollSnap->SetTargetPanel(ChooseFirstPanel(items));
}

// The caller must have checked `mScrollSnap`. Surplus indicators go from the end, even when there
// is no template to make new ones. Names count from 1: going from 3 to 5 items adds Indicator_4
// and Indicator_5.
void Slideshow::MatchIndicators(std::size_t aCount) {
    for (; mIndicators.size() > aCount; mIndicators.pop_back()) {
        if (mIndicators.back()) mIndicators.back()->Destroy();
    }
    if (!mIndicatorTemplate || !mIndicatorRoot || !mScrollSnap->GetPagination()) return;
    while (mIndicators.size() < aCount) {
        SceneObject& indicator = SceneObject::Copy(mIndicatorTemplate, mIndicatorRoot.Get());
        mIndicators.emplace_back(&indicator);
        indicator.SetName("Indicator_" + std::to_string(mIndicators.size()));
        indicator.SetActive(true);
    }
}

// The first selected item wins. Otherwise an avatar slideshow of at least three begins at index 1,
// with one item before and one after it; with two items it begins at 0.
int Slideshow::ChooseFirstPanel(const std::vector<ListItemPresenter*>& aItems) const {
    for (std::size_t i = 0; i < aItems.size(); ++i) {
        const auto* presenter = aItems[i]->GetObject().Get<SlideshowItemPresenter>();
        if (presenter && presenter->selected) return static_cast<int>(i);
    }
    return mIsAvatarSlideshow && aItems.size() >= 3 ? 1 : 0;
}

void Slideshow::ResizeContent() {
    if (!mScrollSnap || !mScrollSnap->GetViewport()) return;
    const float height = mScrollSnap->GetViewport()->GetHeight();
    mScrollSnap->GetContent()->SetHeight(height);
    for (const SceneObject* panel : mScrollSnap->GetPanels()) panel->GetRect().SetHeight(height);
}
