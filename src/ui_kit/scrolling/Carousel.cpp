/*
 * Moves a row of covers sideways by a scroll position from 0 to 1. Setup turns the number of books
 * into pages, and their count sets how far one click goes. Slide picks the target and hands it to
 * the ScrollTo routine, which moves a little on each frame. A new click, a drag or InitCleanup
 * stops a running routine, so no two of them set the position at once.
 */
#include "ui_kit/scrolling/Carousel.h"

#include <algorithm>

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/layout/Mobile.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Carousel);

void Carousel::Describe(Fields& f) {
    Component::Describe(f);
    f("slideLeftButton", slideLeftButton)("slideRightButton", slideRightButton)("scrollRect", scrollRect);
    f("isCommonUseCase", isCommonUseCase)("carouselsBooksCount", carouselsBooksCount);
    f("booksPerPage", booksPerPage)("scrollSpeed", scrollSpeed);
    f("mobileCorrectionMultiplier", mobileCorrectionMultiplier);
    f("tabletCorrectionMultiplier", tabletCorrectionMultiplier);
    f.Operation("Setup", &Carousel::Setup).Operation("OnPresenterScreenLoaded", &Carousel::Setup);
    f.Operation("OnPresenterScreenRenewed", &Carousel::Setup);
    f.Operation("OnLeftSliderClicked", &Carousel::OnLeftSliderClicked);
    f.Operation("OnRightSliderClicked", &Carousel::OnRightSliderClicked);
}

void Carousel::OnCreate() {
    if (scrollRect) scrollRect->Drag.Add(this, &Carousel::ScrollRectOnMouseDrag);
}

void Carousel::Setup() {
    const int books = CountBooks(), perPage = std::max(booksPerPage, 1);
    // Rounded up: 20 books at 6 a page make (20 + 5) / 6 = 4 pages. With no books the former count
    // stays.
    if (books > 0) mPagesCount = (books + perPage - 1) / perPage;
}

int Carousel::CountBooks() const {
    if (isCommonUseCase) return carouselsBooksCount;
    const auto* favourites = PresenterSourceManager::GetSourceList("ShelfFavourites");
    return favourites ? static_cast<int>(favourites->size()) : 0;
}

// Four pages have three steps between them, so one step is 1/3; a single page gives 1 instead of a
// division by zero.
float Carousel::GetSliderStep() const { return 1.0f / static_cast<float>(std::max(mPagesCount - 1, 1)); }
float Carousel::GetContentWidth() const { return scrollRect->GetContent()->GetWidth(); }
float Carousel::GetVisibleWidth() const { return scrollRect->GetViewport()->GetWidth(); }

bool Carousel::NeedsArrows() const {
    const bool isPhone = Mobile::IsMobile();
    if (carouselsBooksCount >= (isPhone ? 10 : 7)) return true;
    const float share = isPhone ? mobileCorrectionMultiplier : tabletCorrectionMultiplier;
    // With the share 0.48, a row 2000 wide gets arrows in a place narrower than 960.
    return GetVisibleWidth() < GetContentWidth() * share;
}

void Carousel::OnFrame() {
    if (!slideLeftButton || !slideRightButton || !scrollRect || !scrollRect->GetContent()) return;
    const bool isNeeded = NeedsArrows();
    const float position = scrollRect->GetHorizontalPosition();
    // The margin of 0.01 at both ends hides an arrow although the position isn't exactly 0 or 1.
    slideLeftButton->SetActive(isNeeded && position > 0.01f);
    slideRightButton->SetActive(isNeeded && position < 0.99f);
}

void Carousel::Slide(float direction) {
    if (!scrollRect || !scrollRect->GetContent() || GetContentWidth() <= GetVisibleWidth()) return;
    StopRoutines();
    scrollRect->StopMovement();
    // Counted from where the row is now, so a click during a glide goes one page on from there,
    // not from the old target.
    const float target = scrollRect->GetHorizontalPosition() + direction * GetSliderStep();
    StartRoutine(ScrollTo(std::clamp(target, 0.0f, 1.0f)));
}

Routine Carousel::ScrollTo(float target) {
    float position = scrollRect->GetHorizontalPosition();
    // The exact comparison ends the loop because min and max below land on the target itself. The
    // view is tested again after each wait, as it may be gone by then.
    while (scrollRect && position != target) {
        const float step = scrollSpeed * GetSliderStep() * Clock::GetDelta();
        position = position < target ? std::min(position + step, target) : std::max(position - step, target);
        scrollRect->SetHorizontalPosition(position);
        co_await NextFrame();
    }
}
