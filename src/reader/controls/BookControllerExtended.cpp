/*
 * Adds to the basic controls a settings window, controls that fade, and rules for when the book is
 * out of reach. It works through overrides: the base class still wires the book and calls these
 * methods from its frame and its page events, and most overrides let the base go first and then
 * correct what it has shown. The settings window pauses the book by itself, and its closing leads
 * back to `OnResumeClicked`.
 */
#include "reader/controls/BookControllerExtended.h"

#include "base/Clock.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Page.h"
#include "reader/controls/PageListItem.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/layout/AnimatedScreen.h"
#include "session/ReadingEvents.h"
#include "session/Restrictions.h"
#include "ui/Button.h"

REGISTER_COMPONENT(BookControllerExtended);

void BookControllerExtended::Describe(Fields& fields) {
    BookController::Describe(fields);
    fields("settingsWindow", mWindowSettings)("settings", mButtonSettings);
    fields("pausedControlHideDelay", mPausedControlHideDelay);
    fields.Operation("TriggerPause", &BookControllerExtended::TriggerPause);
}

void BookControllerExtended::OnCreate() {
    BookController::OnCreate();
    // The base class leaves `mBook` null when it finds no book, and there is then nothing to
    // listen to.
    if (!mBook) return;
    mBook->EventBookEnded.Add(this, &BookControllerExtended::OnBookEnded);
    if (mButtonSettings) mButtonSettings->onClick.Add(this, &BookControllerExtended::OnSettingsClicked);
    if (mWindowSettings) mWindowSettings->EventDisabled.Add(this, &BookControllerExtended::OnSettingsClosed);
}

// What the book tells

void BookControllerExtended::OnBookDataLoaded() {
    BookController::OnBookDataLoaded();
    // The base class has just made the items, so this has to follow its call.
    for (const auto& item : mPageListItems) item->mIsVoiceRecordingEnabled = mBook->MayRecord();
    // `OnBookEnded` may have switched the interface off for the book before; without this the next
    // one would open with no controls.
    mUIEnabled = true;
    ShowControls(false);
}

void BookControllerExtended::OnPageLoading(int aIndex) {
    BookController::OnPageLoading(aIndex);
    // `OnPageLoaded` sets this too, but only at the end of loading. Here the arrow is already
    // right while the page loads.
    Parts::Show(mButtonPrev, !mBook->IsFirstPage(aIndex));
}

void BookControllerExtended::OnPageLoaded(int aIndex) {
    BookController::OnPageLoaded(aIndex);
    Parts::Show(mButtonSettings, !mBook->GetCurrentPage()->HasGame());
}

// No control shows over the screens that follow a book.
void BookControllerExtended::OnBookEnded(bool aFinished) {
    if (aFinished && Restrictions::IsUserDataAvailable()) ShowUserInterface(false);
}

// Turning pages

void BookControllerExtended::OnPrevClicked() {
    // Nothing lies before the first page, so going back there resumes the book. Swipes and the
    // left key come this way as well.
    if (mBook->IsFirstPage(mBook->GetPageIndex())) return OnResumeClicked();
    BookController::OnPrevClicked();
}

// Settings

void BookControllerExtended::OnSettingsClicked() {
    if (!mWindowSettings || mBook->IsLoadingPage()) return;
    // Pauses the book without `ShowControls`, so `mIsPausedByReader` keeps its value while the
    // window is open.
    mBook->Pause();
    PresenterNavigator::OpenScreen(mWindowSettings->GetName());
}

void BookControllerExtended::OnSettingsClosed() {
    // A window that is disabled while this component isn't running must not set the book going.
    if (IsRunning()) OnResumeClicked();
}

// Showing and hiding

// A paused book keeps its arrows and its way out.
void BookControllerExtended::ShowControls(bool aIsPaused) {
    BookController::ShowControls(aIsPaused);
    // Undoes what the base class did, as it hides this group in a pause. Only the pause button
    // goes; the arrows stay, but work in a pause only if pages may be turned.
    Parts::Show(mControlsNormal, mUIEnabled);
    Parts::Show(mButtonPause, !aIsPaused);
    for (const auto& arrow : {mButtonPrev, mButtonNext}) {
        if (arrow) arrow->SetInteractable(!aIsPaused || BookSettings::GetTurnPage());
    }
    FadeControls(true);
}

void BookControllerExtended::HideIdleControls(bool aHasActivity) {
    if (aHasActivity) {
        // Each active frame refills the timer with the delay of the present state, so paused
        // controls fade as well, after a time of their own.
        mControlsHideTimer = mIsPausedByReader ? mPausedControlHideDelay : mNormalControlHideDelay;
        FadeControls(true);
    } else if ((mControlsHideTimer -= Clock::GetDelta()) <= 0) {
        FadeControls(false);
    }
}

// A group without an animator is switched on and off.
void BookControllerExtended::FadeControls(bool aAreShown) {
    const auto fade = [&](const Ref<SceneObject>& group, bool isWanted) {
        auto* animator = group ? group->Get<Animator>() : nullptr;
        if (!animator) return Parts::Show(group, isWanted && aAreShown);
        // The opposite trigger is cleared first, so that one still waiting can't turn the fade
        // round. `isWanted` plays no part for a group with an animator: `ShowControls` has already
        // switched it on or off.
        animator->ResetTrigger(aAreShown ? "hide" : "show");
        animator->SetTrigger(aAreShown ? "show" : "hide");
    };
    fade(mControlsNormal, mUIEnabled);
    fade(mControlsPaused, mUIEnabled && mIsPausedByReader);
}

bool BookControllerExtended::IsCovered() const {
    const auto* maintenance = PresenterNavigator::GetPresenterScreen("SplashScreenAppMaintenance");
    // A screen that is missing or inactive covers nothing. The base class asks in each frame and
    // holds the book while this is true.
    return maintenance && maintenance->GetObject().IsActive();
}

bool BookControllerExtended::IsListening() const {
    const auto* screen = GetObject().GetAbove<PresenterScreen>();
    // Swipes and keys count only while the controller's own screen is the active one and no reward
    // screen shows. A controller outside any screen doesn't listen.
    return !ReadingEvents::isRewardScreenShowing && screen && PresenterNavigator::IsActiveScreen(*screen);
}
