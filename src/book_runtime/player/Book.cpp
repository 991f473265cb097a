/*
 * Opens a book folder, turns its documents into records and shows one page at a time through the
 * BookWrapper. Load may first wait for the microphone question, then OnDataLoaded starts the
 * progress and loads the first page. LoadPage only begins a page; OnFrame polls until page and
 * wrapper are ready, and OnPageLoaded then plays it. While mIsLoadingPage is set, turning pages,
 * pausing and resuming are ignored. Turning forward goes through GoTo, which skips pages this
 * reader can't record and ends the book after the last.
 */
#include "book_runtime/player/Book.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "base/Files.h"
#include "base/FormatError.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "book_runtime/document/ReadDocuments.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/BookWrapper.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/MicrophoneUtils.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "book_runtime/screen_fit/TransformAspectRatio.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "book_runtime/text/WordTooltipController.h"
#include "content_log/Log.h"
#include "device/Device.h"
#include "media/Microphone.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Book);

void Book::Describe(Fields& fields) {
    Component::Describe(fields);
    // The page root, the template and the wrapper are assigned nowhere else in this class, so
    // UpdatePageScale checks for them.
    fields("pageRoot", mPageRoot)("pageTemplate", mPagePrefab)("bookWrapper", mBookWrapper)(
        "resetOnEndEvent", mResetOnEndEvent)("onPageLoading", EventPageLoading)(
        "onPageLoaded", EventPageLoaded)("onBookEnded", EventBookEnded);
    fields.Value("bookID", &Book::GetBookID)
        .Value("pageIndex", &Book::GetPageIndex)
        .Value("pageCount", &Book::GetPageCount)
        .Value("pageScale", &Book::GetPageScale)
        .Value("isLoadingPage", &Book::IsLoadingPage)
        .Value("isPlaying", &Book::IsPlaying)
        .Value("isPaused", &Book::IsPaused)
        .Value("isFinished", &Book::IsFinished)
        .Operation("ShowNextPage", &Book::ShowNextPage)
        .Operation("ShowPrevPage", &Book::ShowPrevPage)
        .Operation("LoadPage", &Book::LoadPage)
        .Operation("BookEnd", &Book::BookEnd)
        .Operation("Pause", &Book::Pause)
        .Operation("Resume", &Book::Resume)
        .Operation("Reset", &Book::Reset)
        .Operation("RefreshNarrationAndHighlight", &Book::RefreshNarrationAndHighlight);
}

void Book::OnCreate() {
    Instance = this;
    UpdatePageScale();
}

void Book::OnStart() {
    if (UIScaler::Instance) UIScaler::Instance->EventSizeChanged.Add(this, &Book::UpdatePageScale);
    // Done again because the scale falls back to the device's screen as long as there is no
    // UIScaler.
    UpdatePageScale();
}

void Book::OnDestroy() {
    // A book created later may have taken this place already and must keep it.
    if (Instance == this) Instance = nullptr;
    if (UIScaler::Instance) UIScaler::Instance->EventSizeChanged.Remove(this, &Book::UpdatePageScale);
}

// Opening and closing

void Book::Load(const std::string& aDirectory, const std::string& alternativeBookId, int startPageNumber) {
    UpdatePageScale();
    // A book that is left before its first page must not hand in the reading of the one before.
    mBookProgress.LoadBook(0, 0);
    // When a document is missing the opening ends here, and EventDataLoaded isn't raised.
    if (!ReadDocuments(aDirectory, alternativeBookId)) return;
    // Kept in a member because the opening may go on much later, from the answer about the
    // microphone.
    mLoadIndex = startPageNumber;
    const bool hasVoiceGame = std::ranges::any_of(mCurrentBook->pages, [](const auto& page) {
        const std::string type = Unicode::ToLower(page->gametype);
        return type.find("flashcard") != type.npos || type.find("voicerecording") != type.npos;
    });
    if (hasVoiceGame && !Microphone::IsPermitted()) return AskForMicrophone();
    OnDataLoaded();
}

void Book::AskForMicrophone() {
    // The answer may come after this object is gone, or after the book was closed or another one
    // opened. Holding the record keeps its address from being reused, so comparing pointers is
    // enough. The answer itself isn't used: the book opens either way, and OnDataLoaded asks for
    // the permission again.
    Microphone::AskPermission([self = Ref<Book>(this), book = mCurrentBook](bool) {
        if (self && self->mCurrentBook == book) self->OnDataLoaded();
    });
}

bool Book::ReadDocuments(const std::string& aDirectory, const std::string& alternativeBookId) {
    Game::ClearEvents();
    const auto read = [&](const char* name) {
        const std::string path = (std::filesystem::path(aDirectory) / name).string();
        constexpr std::uintmax_t largestDocument = 64 << 20;
        // Tested before reading, so that a file above 64 MiB (67,108,864 bytes) never gets into
        // memory. A missing file has to be ruled out first, as file_size throws for it.
        if (Files::Exists(path) && std::filesystem::file_size(path) > largestDocument)
            throw FormatError("too large a document");
        auto text = Files::Read(path);
        if (!text) {
            if (Log::Instance) Log::Instance->AddEntry("Book.Load: file doesn't exist!", path);
            LogError("File doesnt exist: " + path);
        }
        return text;
    };

    const auto bookText = read("book.xml");
    if (!bookText) return false;
    mCurrentBook = std::make_shared<Xml::Book>(Xml::ReadBook(*bookText));
    mBookID = alternativeBookId.empty() ? mCurrentBook->id : alternativeBookId;
    // The wish to open this book is fulfilled, so it is forgotten; one for another book stays.
    if (mBookToBeOpened == mBookID) mBookToBeOpened.clear();

    const auto resourcesText = read("resources.xml");
    if (!resourcesText) return false;
    auto resources = std::make_shared<Xml::Resources>(Xml::ReadResources(*resourcesText));
    ResourceHandler::Instance->Set(aDirectory, std::move(resources), false);
    return true;
}

void Book::OnDataLoaded() {
    // Set before the event, so that its listeners find the current answer.
    MicrophoneUtils::isMicrophoneEnabledAndUsable = Microphone::IsPermitted();
    EventDataLoaded();
    mDataLoaded = true;
    const float endDelay = Config::Instance ? Config::Instance->mPageEndDelay : 3;
    float time = 0;
    // With pages of 10 and 20 s, the second with an end delay, and the delay of 3 that holds
    // without a Config, the book takes 33 s.
    for (const auto& page : mCurrentBook->pages) time += page->length + (page->hasenddelay ? endDelay : 0);
    mBookProgress.LoadBook(GetPageCount(), time);
    // PassOver already reports skipped pages to the progress, so LoadBook has to come first.
    LoadPage(PassOver(mLoadIndex));
}

void Book::BookEnd(bool aFinished) {
    // The listeners come before the reset, while the book, its page and the reading time can still
    // be asked for.
    EventBookEnded(aFinished);
    if (mResetOnEndEvent) Reset();
}

void Book::Reset() {
    // Subclasses get their turn while page and book are still there. The book's id and progress
    // are left as they are.
    OnReset();
    mPageIndex = 0;
    mIsLoadingPage = false;
    if (mCurrentPage) {
        mCurrentPage->Reset();
        mCurrentPage->GetObject().Destroy();
    }
    mCurrentPage = nullptr;
    // This also makes a microphone answer that is still awaited come to nothing, as its book is no
    // longer the current one.
    mCurrentBook = nullptr;
    mDataLoaded = false;
    if (ResourceHandler::Instance) ResourceHandler::Instance->Reset();
    EventReset();
}

// Pages

int Book::GetPageCount() const { return mCurrentBook ? static_cast<int>(mCurrentBook->pages.size()) : 0; }

std::shared_ptr<Xml::Page> Book::GetPageData(int aIndex) const {
    // The null for an index outside the book is relied on: IsPassedOver answers false for it,
    // which ends the loops that look for a neighbouring page.
    const bool isListed = aIndex >= 0 && aIndex < GetPageCount();
    return isListed ? mCurrentBook->pages[static_cast<std::size_t>(aIndex)] : nullptr;
}

void Book::LoadPage(int aIndex) {
    // The page already shown isn't loaded again. Index 0 is let through, since mPageIndex is also
    // 0 before any page has been loaded.
    if (aIndex == mPageIndex && mPageIndex != 0) return;
    // An index outside the book leads to the first page.
    const int target = aIndex >= 0 && aIndex < GetPageCount() ? aIndex : 0;
    const auto data = GetPageData(target);
    if (!data) return LogError("Book: there is no page to load in " + mBookID);

    EventPageLoading(target);
    // Hands in the time spent on the page being left, so it must run before GoToPage replaces
    // mCurrentPage.
    mBookProgress.LoadedPage(target, mCurrentPage ? mCurrentPage->GetElapsedTime() : 0);
    mBookProgress.DebugResult();
    mIsLoadingPage = true;
    // Compares with the page being left, which is why mPageIndex changes only further down.
    const auto direction = mPageIndex < target   ? PageTurner::TurnDirection::forward
                           : target < mPageIndex ? PageTurner::TurnDirection::backward
                                                 : PageTurner::TurnDirection::samePlace;
    mCurrentPage = mBookWrapper->GoToPage(data, direction, mBookID, target);
    // Hold reaches just the page that is current at the time, so a new page has to be told.
    mCurrentPage->Hold(mIsHeld);
    mPageIndex = target;
    mCurrentPage->EventPageFinished.Add(this, &Book::OnPageFinished);
}

void Book::OnFrame() {
    if (!mIsLoadingPage) return;
    if (!mCurrentPage) {
        LogError("Book.Update(): Current Page is null WHILE LOADING!");
        // A page lost at either end of the book closes it. Elsewhere the same page is tried again:
        // for page 4 the index goes back to 3, and ShowNextPage loads 4. LoadPage(4) alone would
        // return at once, the index being the same.
        if (mPageIndex == 0 || mPageIndex == GetPageCount() - 1) return Reset();
        // Must be cleared first, as GoTo does nothing during loading.
        mIsLoadingPage = false;
        --mPageIndex;
        ShowNextPage();
    } else if (mCurrentPage->IsLoaded() && mBookWrapper->IsLoaded()) {
        OnPageLoaded();
    }
}

void Book::OnPageLoaded() {
    // Cleared before the event, so that its listeners can already turn pages or pause.
    mIsLoadingPage = false;
    RefreshNarrationAndHighlight();
    if (WordTooltipController::Instance) WordTooltipController::Instance->OnTooltipWindowClose();
    // First, as the book's screen may only open now. Who listens may also close the book.
    EventPageLoaded(mPageIndex);
    // Checked again because a listener that resets the book leaves no page.
    if (mCurrentPage) mCurrentPage->Play();
    ResourceHandler::Instance->SaveMemory();
}

void Book::OnPageFinished() {
    if (BookSettings::GetTurnPage()) ShowNextPage();
}

void Book::ShowNextPage() { GoTo(mPageIndex + 1); }

void Book::ShowPrevPage() {
    // With pages 0 to 2 and 1 passed over, going back from 2 leads to 0. If nothing is left before
    // the current page, the target is -1 and the page stays.
    int target = mPageIndex - 1;
    while (IsPassedOver(target)) --target;
    if (!mIsLoadingPage && target >= 0) LoadPage(target);
}

void Book::JumpToPage(int aIndex) {
    if (aIndex != mPageIndex) GoTo(aIndex);
}

void Book::JumpToPage(const std::string& aGuid) {
    for (int i = 0; i < GetPageCount(); ++i) {
        // The first page with this guid is taken; an unknown guid changes nothing.
        if (GetPageData(i)->guid == aGuid) return JumpToPage(i);
    }
}

// Where pages wait for the arrow, a last one has nothing to wait for.
void Book::GoOnAfterGame() {
    if (BookSettings::GetTurnPage() || IsLastPage(mPageIndex)) ShowNextPage();
}

void Book::GoTo(int aIndex) {
    if (mIsLoadingPage || !mDataLoaded) return;
    const int target = PassOver(aIndex);
    // PassOver may answer the page count, when all the remaining pages are skipped or the last one
    // was just left. That ends the book as finished.
    if (target < GetPageCount()) return LoadPage(target);
    mBookProgress.DebugResult();
    BookEnd(true);
}

bool Book::IsPassedOver(int aIndex) const {
    const auto page = GetPageData(aIndex);
    return page && page->gametype == "voicerecording" && !MayRecord();
}

// What is passed over counts as visited, or the book could never be read whole.
int Book::PassOver(int aIndex) {
    for (; IsPassedOver(aIndex); ++aIndex) mBookProgress.LoadedPage(aIndex, 0);
    return aIndex;
}

bool Book::IsFirstPage(int aIndex) const {
    // Steps back over skipped pages; -1 has no page, so the loop ends there. If page 0 is passed
    // over, page 1 is the first.
    while (IsPassedOver(--aIndex)) {
    }
    return aIndex < 0;
}

bool Book::IsLastPage(int aIndex) const {
    // In a book of 10 pages whose page 9 is passed over, 8 is the last: the loop stops at 10, the
    // page count.
    while (IsPassedOver(++aIndex)) {
    }
    return aIndex >= GetPageCount();
}

bool Book::CanSkipCurrentPage() const { return mCurrentPage && mCurrentPage->CanSkip(); }

// Playback

bool Book::IsPlaying() const { return mCurrentPage && mCurrentPage->IsPlaying(); }
bool Book::IsPaused() const { return mCurrentPage && mCurrentPage->IsPaused(); }

void Book::Pause() {
    // Ignored entirely during loading, so no event is raised either.
    if (mIsLoadingPage) return;
    if (mCurrentPage) mCurrentPage->Pause();
    EventPaused();
}

void Book::Resume() {
    if (mIsLoadingPage) return;
    // The narrator reads a page again that is over.
    if (mCurrentPage && mCurrentPage->IsFinished() && IsNarrationEnabled()) mCurrentPage->Stop(false);
    if (mCurrentPage) mCurrentPage->Play();
    EventResumed();
}

void Book::Hold(bool aIsHeld) {
    // Remembered as well as passed on, because LoadPage needs it for the pages that follow.
    mIsHeld = aIsHeld;
    if (mCurrentPage) mCurrentPage->Hold(aIsHeld);
}

// Word tooltips are offered only while nobody reads aloud.
void Book::RefreshNarrationAndHighlight() {
    if (!mCurrentPage) return;
    mCurrentPage->EnableHiglighting(BookSettings::GetTextHighlight());
    mCurrentPage->EnableNarration(BookSettings::GetNarration());
    mCurrentPage->EnableWordTooltip(!BookSettings::GetNarration());
}

BookReadingData Book::GetReadData() const {
    // The progress hears of a page's time only when the page is left, so the time on the open page
    // is added here.
    return mBookProgress.GetReadingData(mCurrentPage ? mCurrentPage->GetElapsedTime() : 0);
}

void Book::BeginNewReading() { mBookProgress.BeginAnew(mCurrentPage ? mCurrentPage->GetElapsedTime() : 0); }

bool Book::IsHiglightingEnabled() { return BookSettings::GetTextHighlight(); }
bool Book::IsNarrationEnabled() { return BookSettings::GetNarration(); }
bool Book::UseSyllabication() { return BookSettings::GetSyllabication(); }

// Page scale

// Fits the page into screens that are too low for its layout at full width.
void Book::UpdatePageScale() {
    if (!mPageRoot || !mBookWrapper) return;
    const float width = Config::Instance ? Config::Instance->mDefaultWidth : 2048;
    const float minHeight = Config::Instance ? Config::Instance->mMinHeight : 1152;
    const Vec2 screen = UIScaler::Instance ? UIScaler::Instance->GetScreenSize() : Device::Get().screenSize;
    // A screen without a size would make the aspect meaningless or divide by zero; the scale
    // before it stays.
    if (screen.x <= 0 || screen.y <= 0) return;
    float aspect = screen.y / screen.x;
    const SceneObject* parent = mPageRoot->GetParent();
    const auto* fitted = parent ? parent->Get<TransformAspectRatio>() : nullptr;
    // Where the parent is fitted to an aspect ratio, that one counts instead of the screen's.
    if (fitted && fitted->GetAspectRatio() > 0) aspect = fitted->GetAspectRatio();

    // With the default 2048 and 1152, a screen of 2000x1000 has the aspect 0.5. The page would be
    // 1024 high, below 1152, so the scale is 2048 / 2304, about 0.889. A screen of 1600x1200 gives
    // 1536 and keeps 1.
    const float scale = width * aspect < minHeight ? width / (minHeight / aspect) : 1;
    mPageScale = Round(scale, 2);
    RectTransform& root = mPageRoot->GetRect();
    root.SetScale({mPageScale, mPageScale});
    // At scale 1 the anchors are 0 and 1; at 0.889 they reach out to about -0.11 and 1.11, to make
    // up for the shrinking. They and the wrapper use the unrounded scale.
    root.SetAnchors({scale - 1, scale - 1}, {2 - scale, 2 - scale});
    mBookWrapper->Init(mPagePrefab, width, width * aspect, scale);
}

float Book::Round(float value, int digits) {
    const float factor = std::pow(10.0f, static_cast<float>(digits));
    // With two digits 0.8889 becomes 88.89, then 89, then 0.89. A half such as 0.125 gives 12.5,
    // which goes to the even 12 and so to 0.12.
    return std::nearbyint(value * factor) / factor;
}
