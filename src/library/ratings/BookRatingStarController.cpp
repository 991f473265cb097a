/*
 * Fills the stars with the rating that the API manager holds for the presenter's book, and sends a
 * new one at a touch. The touched stars show at once; a routine then posts them, waits for the
 * answer and shows the panel if it was yes. While `mIsSending` is set, arriving ratings leave the
 * stars alone, and once the display is locked, it stays as it is until the screen loads again.
 */
#include "library/ratings/BookRatingStarController.h"

#include "base/Clock.h"
#include "base/Words.h"
#include "library/ratings/StarRow.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/BookRatingAPIManager.h"

REGISTER_COMPONENT(BookRatingStarController);

void BookRatingStarController::Describe(Fields& f) {
    using Self = BookRatingStarController;
    Component::Describe(f);
    f("bookRatingStars", bookRatingStars)("bookIdPresenter", bookIdPresenter)("successPanel", successPanel);
    f.Value("stars", &Self::GetStars);
    f.Operation("SelectStarRateOption", &Self::SelectStarRateOption);
    f.Operation("LockStarDisplayOnSubmit", &Self::LockStarDisplayOnSubmit);
    f.Operation("OnPresenterScreenLoaded", &Self::OnScreenLoaded);
}

void BookRatingStarController::OnCreate() {
    BookRatingAPIManager::EventRatingsArrived.Add(this, &BookRatingStarController::OnRatingsArrived);
}

void BookRatingStarController::OnScreenLoaded() {
    StopRoutines();
    // The lock must go before `ShowStars`, which does nothing while it is set.
    mIsStarDisplayLocked = mIsSending = false;
    if (successPanel) successPanel->SetActive(false);
    ShowStars(BookRatingAPIManager::GetMyStars(GetBookId()));
}

// They may come after the screen has opened, or from the stars of a window above it.
void BookRatingStarController::OnRatingsArrived() {
    if (IsRunning() && !mIsSending) ShowStars(BookRatingAPIManager::GetMyStars(GetBookId()));
}

// The index counts from 0: index 2 shows and sends 3 stars. With a blank book id the stars still
// fill, but nothing is sent.
void BookRatingStarController::SelectStarRateOption(int index) {
    ShowStars(index + 1);
    const std::string bookId = GetBookId();
    if (TrimBlanks(bookId).empty()) return;
    // Ends the wait for an earlier touch, so its answer can't switch the panel any more.
    StopRoutines();
    StartRoutine(Send(bookId, index + 1));
}

Routine BookRatingStarController::Send(std::string bookId, int stars) {
    // Shared with the callback, which may be called after `StopRoutines` has ended this routine.
    // It stays empty until there is an answer.
    const auto isTaken = std::make_shared<std::optional<bool>>();
    const double earliestThanks = Clock::GetRealTime() + 0.25 + 0.2 * Clock::GetRandom();
    mIsSending = true;
    BookRatingAPIManager::SendMyBookRating(bookId, stars, [isTaken](bool answer) { *isTaken = answer; });
    while (!isTaken->has_value()) co_await NextFrame();
    mIsSending = false;

    while (Clock::GetRealTime() < earliestThanks) co_await NextFrame();
    if (successPanel) successPanel->SetActive(**isTaken);
}

void BookRatingStarController::ShowStars(int count) {
    // Keeps `mStars` as well as the picture, so `GetStars` tells what is seen.
    if (mIsStarDisplayLocked) return;
    mStars = count;
    if (bookRatingStars) StarRow::Show(*bookRatingStars, static_cast<float>(count));
}

std::string BookRatingStarController::GetBookId() const {
    return bookIdPresenter ? bookIdPresenter->GetValue() : "";
}
