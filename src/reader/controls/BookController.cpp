/*
 * Passes the reader's wishes to the book and brings the book's events back to the screen.
 * `OnCreate` finds the book and `Init` adds the listeners; after that, page events renew the
 * arrows, the page list and the game overlay. Arrow clicks, swipes and keys meet in the same
 * virtual handlers, so an override changes them all. `mUIEnabled` and `mIsPausedByReader` decide
 * together which controls show, and `ShowControls` applies them. Each frame also holds or frees
 * the book, looks for a swipe and runs down the time of idle controls.
 */
#include "reader/controls/BookController.h"

#include <cmath>

#include "base/Clock.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/PageTurner.h"
#include "device/Application.h"
#include "device/Device.h"
#include "games/colouring/ColoringBook.h"
#include "reader/controls/PageListItem.h"
#include "reader/games/GameOverlay.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "ui/Button.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"
#include "ui/ScrollView.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(BookController);

void BookController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("controlsNormal", mControlsNormal)("controlsPaused", mControlsPaused);
    fields("normalControlHideDelay", mNormalControlHideDelay)("minSwipeDistance", mMinSwipeDistance);
    fields("previous", mButtonPrev)("next", mButtonNext)("pause", mButtonPause)("resume", mButtonResume);
    fields("backNormal", mButtonBackNormal)("backPaused", mButtonBackPaused);
    fields("narration", mToggleNarration)("highlight", mToggleHighlight)("syllables", mToggleSyllable);
    fields("pageList", mPageListRect)("pageListRoot", mPageListItemRoot)("pageListItem", mPageListItemPrefab);
    fields("gameOverlay", mGameOverlay)("scaleOverlay", mScaleOverlay);
    fields("onScreenshotTaken", EventScreenshotTaken)("onScreenshotFailed", EventScreenshotFailed);
}

// Life

// The book is loaded before its screen is shown, so there is no waiting for the start.
void BookController::OnCreate() {
    if (!Instance) Instance = this;
    mBook = Book::Instance;
    // Without a book nothing is wired, and the component switches itself off. `OnDisable`,
    // `HoldBook` and `OnGoBackClicked` therefore test `mBook`.
    if (!mBook) return SetEnabled(false);
    Init();
}

void BookController::Init() {
    mBook->EventDataLoaded.Add(this, &BookController::OnBookDataLoaded);
    mBook->EventPageLoading.Add(this, &BookController::OnPageLoading);
    mBook->EventPageLoaded.Add(this, &BookController::OnPageLoaded);
    Application::EventPause().Add(this, &BookController::OnMinimized);
    ColoringBook::EventScreenshotWanted.Add(this, &BookController::SavePainting);
    // The turner gets the buttons only if there is a next button; the previous one may be null.
    if (auto* turner = mBook->GetObject().GetBelow<PageTurner>(); turner && mButtonNext)
        turner->SetButtons(mButtonPrev.Get(), mButtonNext.Get());

    const auto onClick = [this](const Ref<Button>& button, void (BookController::*handler)()) {
        if (button) button->onClick.Add(this, handler);
    };
    onClick(mButtonPrev, &BookController::OnPrevClicked);
    onClick(mButtonNext, &BookController::OnNextClicked);
    onClick(mButtonPause, &BookController::OnPauseClicked);
    onClick(mButtonResume, &BookController::OnResumeClicked);
    onClick(mButtonBackNormal, &BookController::OnGoBackClicked);
    onClick(mButtonBackPaused, &BookController::OnGoBackClicked);
    const auto onChange = [this](const Ref<Toggle>& toggle, void (BookController::*handler)(bool)) {
        if (toggle) toggle->onValueChanged.Add(this, handler);
    };
    onChange(mToggleNarration, &BookController::OnNarrationToggled);
    onChange(mToggleHighlight, &BookController::OnHighlightToggled);
    onChange(mToggleSyllable, &BookController::OnSyllableToggled);

    // The book may have its data before the listener is added, and that event would then be
    // missed, so the handler is called by hand.
    if (mBook->IsDataLoaded()) OnBookDataLoaded();
    if (mGameOverlay && mScaleOverlay) mGameOverlay->SetOverlayScale(mBook->GetPageScale());
}

void BookController::OnEnable() { ShowControls(false); }

void BookController::OnDisable() {
    Reset();
    if (mBook) mBook->Reset();
}

void BookController::Reset() {
    // Must come before `ShowControls`, which shows neither group while the interface is off.
    mUIEnabled = true;
    ShowControls(false);
    ClearPageList();
    if (mGameOverlay) mGameOverlay->Reset();
    ShowGameOverlay(false);
}

void BookController::OnFrame() {
    // Asked again in each frame, since `IsCovered` is a plain question and no event tells when its
    // answer changes.
    HoldBook();
    DetectSwipe();
    // The exchange stores the new position and gives back the old one, so `moved` is the way since
    // the last frame.
    const Vec2 moved = Pointer::GetPosition() - std::exchange(mLastMousePos, Pointer::GetPosition());
    if (mUIEnabled && mControlsNormal && mControlsPaused)
        HideIdleControls(Pointer::GetFingerCount() > 0 || std::hypot(moved.x, moved.y) > 1);
    if (IsListening()) HandleKeys();
}

// What the book tells

void BookController::OnBookDataLoaded() {
    // The data can be loaded more than once, so the old items go first; otherwise the new ones
    // would be added to them.
    ClearPageList();
    ShowGameOverlay(false);
    if (!mPageListItemRoot || !mPageListItemPrefab) return;
    for (int i = 0; i < mBook->GetPageCount(); ++i) {
        auto* item = SceneObject::Copy(mPageListItemPrefab, mPageListItemRoot.Get()).Get<PageListItem>();
        item->Setup(i, true);
        item->EventClicked.Add(this, &BookController::LoadPage);
        mPageListItems.emplace_back(item);
    }
}

void BookController::ClearPageList() {
    Parts::DestroyAll(mPageListItems);
    if (mPageListRect) mPageListRect->SetHorizontalPosition(0);
}

// A new page plays, whoever has asked for it, and nothing of the last one's game stays.
void BookController::OnPageLoading(int) {
    // Only a paused book needs this. Called at every turn, it would bring back controls that had
    // been hidden for idleness.
    if (mIsPausedByReader) ShowControls(false);
    // A touch that began on the page before must not end as a swipe on this one.
    mIsTouching = false;
    if (mGameOverlay) mGameOverlay->Reset();
    ShowGameOverlay(false);
}

void BookController::OnPageLoaded(int aIndex) {
    Parts::Show(mButtonPrev, !mBook->IsFirstPage(aIndex));
    Parts::Show(mButtonNext, mBook->CanSkipCurrentPage());
    for (const auto& item : mPageListItems) item->OnPageLoaded(aIndex);
    // Loaded before it is shown, because `ShowGameOverlay` asks the overlay whether it has a game.
    if (mGameOverlay) mGameOverlay->Load(mBook->GetCurrentPage());
    ShowGameOverlay(true);
}

// Buttons

void BookController::LoadPage(int aIndex) { mBook->JumpToPage(aIndex); }
void BookController::OnPrevClicked() { mBook->ShowPrevPage(); }
void BookController::OnNextClicked() { mBook->ShowNextPage(); }

void BookController::OnPauseClicked() {
    // While a page loads, a pause is ignored and the controls stay as they are.
    if (mBook->IsLoadingPage()) return;
    mBook->Pause();
    ShowControls(true);
    ShowGameOverlay(false);
}

void BookController::OnResumeClicked() {
    // A page that plays would begin its narration and its game anew. One that is over may.
    const Page* page = mBook->GetCurrentPage();
    // `IsPlaying` is asked first, so the page is looked at only when the book plays. In the case
    // left over, only the controls change.
    if (!mBook->IsPlaying() || page->IsPaused() || page->IsFinished()) mBook->Resume();
    ShowControls(false);
    ShowGameOverlay(true);
}

void BookController::OnGoBackClicked() {
    if (mBook) mBook->BookEnd(false);
    ShowControls(false);
}

// Toggles

void BookController::OnNarrationToggled(bool aValue) {
    BookSettings::SetNarration(aValue);
    ApplySettings();
}

void BookController::OnHighlightToggled(bool aValue) {
    BookSettings::SetTextHighlight(aValue);
    ApplySettings();
}

// The paused page shows at once what the toggle does.
void BookController::OnSyllableToggled(bool aValue) {
    BookSettings::SetSyllabication(aValue);
    if (Page* page = mBook->GetCurrentPage()) page->ShowTextVariant();
    ApplySettings();
}

// Every toggle ends here after its setting is stored: first the toggles are matched to the
// settings, then the book takes them over.
void BookController::ApplySettings() {
    SetToogleValues();
    mBook->RefreshNarrationAndHighlight();
}

void BookController::SetToogleValues() {
    // The values are set silently, since a toggle's own event would lead back into
    // `ApplySettings`.
    if (mToggleNarration) mToggleNarration->SetOnSilently(BookSettings::GetNarration());
    if (mToggleSyllable) mToggleSyllable->SetOnSilently(BookSettings::GetSyllabication());
    if (!mToggleHighlight) return;
    mToggleHighlight->SetOnSilently(BookSettings::GetTextHighlight());
    // The highlight can be switched only while narration is on; its stored value is kept.
    mToggleHighlight->SetInteractable(BookSettings::GetNarration());
}

// Showing and hiding

void BookController::ShowControls(bool aIsPaused) {
    // The one place that writes this flag. Whoever changes the paused state has to come through
    // here, so that the flag, the timer and the two groups agree.
    mIsPausedByReader = aIsPaused;
    mIsTouching = false;
    mControlsHideTimer = mNormalControlHideDelay;
    SetToogleValues();
    Parts::Show(mControlsNormal, mUIEnabled && !aIsPaused);
    Parts::Show(mControlsPaused, mUIEnabled && aIsPaused);
}

void BookController::ShowGameOverlay(bool aIsShown) {
    // On a page without a game the overlay stays off even when it is asked for.
    if (mGameOverlay) mGameOverlay->SetActive(aIsShown && mGameOverlay->HasGame());
}

void BookController::ShowUserInterface(bool aShow) {
    mUIEnabled = aShow;
    // Bringing the interface back ends a reader's pause. `mUIEnabled` is set before this, because
    // `OnResumeClicked` ends in `ShowControls`, which reads it.
    if (aShow && mIsPausedByReader) return OnResumeClicked();
    ShowGameOverlay(aShow);
    ShowControls(mIsPausedByReader);
}

void BookController::HideIdleControls(bool aHasActivity) {
    // Paused controls don't hide by themselves here. While reading, activity brings hidden ones
    // back through `ShowControls`, which also refills the timer, and idle frames run it down.
    if (mIsPausedByReader) return;
    if (aHasActivity) {
        if (!mControlsNormal->IsActive()) ShowControls(false);
    } else if ((mControlsHideTimer -= Clock::GetDelta()) <= 0) {
        mControlsNormal->SetActive(false);
    }
}

// Swipes and keys

// A touch that has moved something on the page is no swipe, though the thing is let go before it ends.
void BookController::DetectSwipe() {
    const Page* page = mBook->GetCurrentPage();
    const bool isReading = mBook->IsPlaying() && !mBook->IsPaused() && !mBook->IsLoadingPage();
    // `isReading` comes first, so the page is asked only when the book plays and no page is
    // loading. Any of these conditions drops a touch under way, and the release that follows finds
    // nothing to end.
    if (!isReading || !IsListening() || page->HasGame() || page->IsInteracting()) {
        mIsTouching = false;
    } else if (Pointer::IsPressedNow()) {
        mIsTouching = true;
        mSwipeStart = Pointer::GetPosition();
    } else if (Pointer::IsReleasedNow() && std::exchange(mIsTouching, false)) {
        const Vec2 way = Pointer::GetPosition() - mSwipeStart;
        // The way must be long enough and more level than steep. With a distance of 30, (40, 10)
        // goes back and (-40, 10) goes on, while (20, 0) is too short and (40, 40) too steep.
        if (std::abs(way.x) < mMinSwipeDistance || std::abs(way.y) >= std::abs(way.x)) return;
        way.x > 0 ? OnPrevClicked() : OnNextClicked();
    }
}

void BookController::HandleKeys() {
    const Device::Platform platform = Device::Get().platform;
    // On phones and tablets with these systems the arrow keys turn no pages.
    if (platform == Device::Platform::Android || platform == Device::Platform::IOS) return;
    // Taken on release, so a key that is held down turns one page and not one in each frame.
    if (Keys::IsReleasedNow(Key::Left)) {
        OnPrevClicked();
    } else if (Keys::IsReleasedNow(Key::Right)) {
        OnNextClicked();
    }
}

// Nobody can read along while the book is out of sight.

void BookController::OnMinimized(bool aIsMinimized) {
    mIsMinimized = aIsMinimized;
    // Done at once, since the next frame may come only when the program is back in sight.
    HoldBook();
}

void BookController::HoldBook() {
    // Both reasons go into one value. If each called `Hold` for itself, the end of one would free
    // the book while the other still lasts.
    if (mBook) mBook->Hold(mIsMinimized || IsCovered());
}
