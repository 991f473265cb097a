/*
 * Takes a book from its archive to the book screen and back. CheckFor fixes the book and its
 * version, Download fetches the archive, and Play unpacks it, waits briefly for the word list and
 * loads the book. The first loaded page moves mPhase from Launching to Reading and opens the book
 * screen. Every way out passes through CleanUp, which returns to Idle; a reading that has begun is
 * handed in as well. The book itself is the shared Book::Instance, so handlers are added for one
 * opening and removed afterwards.
 */
#include "reader/launch/LrrController.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/FormatError.h"
#include "base/Logging.h"
#include "book_delivery/LirroCompresser.h"
#include "book_delivery/LrrHandler.h"
#include "book_runtime/document/ReadDocuments.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/text/WordTooltipController.h"
#include "data_model/catalogue/Book.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "net/HttpClient.h"
#include "reader/storage/BookRemainsController.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/ReadingEvents.h"
#include "session/Restrictions.h"

namespace {

constexpr float longestWaitForWords = 0.5f;  // seconds; a child is waiting, and words can come later
constexpr float wordListTimeLimit = 30;
constexpr std::size_t largestWordList = 16 << 20;

std::string GetValue(const Ref<StringPresenter>& presenter) { return presenter ? presenter->GetValue() : ""; }

}  // namespace

REGISTER_COMPONENT(LrrController);

void LrrController::Describe(Fields& f) {
    DownloadControls::Describe(f);
    f("bookSeriesIdPresenter", mBookSeriesIdPresenter)("bookPlaylistsIdPresenter", mBookPlaylistsIdPresenter);
    f("invokePlay", invokePlay);
    f.Operation("CheckFor", &LrrController::CheckFor);
    f.Operation("OnPresenterScreenLoaded", &LrrController::CheckFor);
    f.Operation("OpenBook", &LrrController::OpenBook);
    f.Operation("KeepReading", &LrrController::KeepReading);
}

void LrrController::OnCreate() {
    DownloadControls::OnCreate();
    Model::QuitHandlerManager::AddNewHandlerMiddle(*this);
}

// A screen that was left opens no book.
void LrrController::OnDisable() {
    // OnPageLoaded sets Reading before it opens the book screen, so losing this screen to the book
    // doesn't end the book.
    if (mPhase != Phase::Launching) return;
    // Takes the handlers off first, so that nothing raised by Reset comes back here.
    CleanUp();
    if (Book::Instance) Book::Instance->Reset();
    Show(LrrHandler::HasDownloaded(mBook.bookId, mVersion), false);
}

void LrrController::OnDestroy() { Model::QuitHandlerManager::Remove(*this); }

// Downloading

void LrrController::CheckFor() {
    // While a book is being opened or read, its ids and file names must stay: the reading and the
    // deletions still go by them.
    if (!mBookIdPresenter || mPhase != Phase::Idle) return;
    mBook = {GetValue(mBookIdPresenter), GetValue(mBookSeriesIdPresenter),
             GetValue(mBookPlaylistsIdPresenter)};
    const auto book = LocalData::bookTable().GetById(mBook.bookId);
    mVersion = book ? book->lrrVersion.value_or("") : "";
    mLrrFileName = LrrHandler::LrrFileName(mBook.bookId, mVersion);

    const bool isDownloading = LrrHandler::IsDownloading(mBook.bookId);
    Show(LrrHandler::HasDownloaded(mBook.bookId, mVersion), isDownloading);
    // Joins the download that is already running instead of starting one.
    if (isDownloading) Watch(false);
}

void LrrController::Download() {
    Show(State::Downloading);
    Watch(true);
}

// A download goes on when the screen shows another book, and must then leave the controls alone.
void LrrController::Watch(bool startsDownload) {
    // The id is copied now and compared at every call: if book A was being downloaded and the
    // screen now shows B, A's progress is dropped. The controller is tested first, as it may be
    // gone by then.
    const auto whileShown = [self = Ref(this), bookId = mBook.bookId](auto call) {
        return [=](const auto&... arguments) {
            if (self && self->mBook.bookId == bookId) call(arguments...);
        };
    };
    const auto subscribe = startsDownload ? LrrHandler::DownloadAndSubscribe : LrrHandler::Subscribe;
    subscribe(mBook.bookId, mVersion, whileShown([this](float progress) { OnProgressRecived(progress); }),
              whileShown([this](const std::string&) { OnDownloadCompleted(); }),
              whileShown([this](const std::string& message, auto code) { OnErrorRecived(message, code); }));
}

void LrrController::OnDownloadCompleted() {
    Show(State::Stored);
    // A download can end after its screen was left; the book is then offered but not opened.
    if (invokePlay && mPlayButton && IsRunning()) Play();
}

// Opening

void LrrController::Play() {
    // A second touch during the launch must not unpack into the same folder again.
    if (mPhase != Phase::Idle) return;
    mPhase = Phase::Launching;
    mFolderName = LrrHandler::LrrFolderName(mBook.bookId, mVersion);
    // Refuse has already gone back to Idle and shown the failure.
    if (!Unpack()) return;
    // Now and not when the book ends, which a killed program never sees.
    if (!Restrictions::IsBookDownloadAvailalbe()) DeleteFile();
    ReadingEvents::isRewardScreenShowing = false;
    // HandInReading adds to this, so what the last book achieved must not remain.
    mAchievement = {};
    OnUnzipped();
}

bool LrrController::Unpack() {
    try {
        // Not a FormatError, so Refuse keeps the archive: the name is at fault and not the file.
        if (mFolderName.empty()) throw std::runtime_error("the book's id or version can't name a folder");
        // Listed before it is filled, so that the next start removes what a killed program leaves.
        Files::Remove(mFolderName);
        Files::CreateFolder(mFolderName);
        BookRemainsController::AddNewBookFolderRemain(mFolderName);
        LirroCompresser::DecompressToDirectory(mLrrFileName, mFolderName);
        // An archive can unpack without trouble and still be no book. As a FormatError, this makes
        // Refuse delete it.
        if (!Xml::IsBook(mFolderName)) throw FormatError("the archive holds no book");
        return true;
    } catch (const std::exception& error) {
        Refuse(error);
        return false;
    }
}

std::string LrrController::GetWordListJsonPath() const {
    const auto book = LocalData::bookTable().GetById(mBook.bookId);
    if (!book || book->wordListJsonUrl.value_or("").empty() || !book->wordListVersion) return "";
    // The version is part of the name, so the file of an older list is not taken for the new one:
    // book "12" with version "3" gives "12_3_tooltip.json".
    return Folders::GetData() + "/" + mBook.bookId + "_" + *book->wordListVersion + "_tooltip.json";
}

void LrrController::OnUnzipped() {
    const std::string path = GetWordListJsonPath();
    // With no list to fetch, there is nothing to wait for.
    if (path.empty() || Files::Exists(path)) return OpenBook();
    // The button would ask for another touch.
    Show(State::Downloading);
    OnProgressRecived(1);
    // From here two things race to open the book: the answer and the timer below. If the timer
    // wins, the request goes on and its words are given to the book that is already loaded.
    mWordListRequest = std::make_unique<Subscriber>();
    // A path that isn't empty proves that the book is in the table and has an address, so neither
    // needs another test.
    HttpRequest request{.address = *LocalData::bookTable().GetById(mBook.bookId)->wordListJsonUrl,
                        .timeLimit = wordListTimeLimit,
                        .sizeLimit = largestWordList};
    // A failed request gives an empty list, and the book opens all the same.
    HttpClient::Send(*mWordListRequest, std::move(request),
                     [this](HttpAnswer answer) { OnWordListArrived(answer.IsSuccess() ? answer.body : ""); });
    CallLater("OpenBook", longestWaitForWords);
}

void LrrController::OnWordListArrived(const std::string& wordListJsonText) {
    mWordList = wordListJsonText;
    // The timer was faster and the book has its data, so only the tooltips are set up again.
    if (Book::Instance && Book::Instance->GetData()) return OnBookDataLoaded();
    OpenBook();
}

void LrrController::OpenBook() {
    // When the answer comes first, the timer must not load the book a second time.
    CancelCalls("OpenBook");
    LogInfo("Opening book " + mBook.bookId + " from " + mFolderName);
    Show(State::Stored);
    const Ref<Book> book = Book::Instance;
    if (!book) {
        LogError("No Instance");
        return CleanUp();
    }
    // Added before Load, so that no event raised during it is missed.
    book->EventBookEnded.Add(this, &LrrController::BookEnded);
    book->EventDataLoaded.Add(this, &LrrController::OnBookDataLoaded);
    book->EventPageLoaded.Add(this, &LrrController::OnPageLoaded);
    try {
        book->Load(mFolderName, mBook.bookId, 0);
        if (book->GetPageCount() == 0) throw FormatError("the book has no pages");
    } catch (const std::exception& error) {
        // Reset comes first because DeleteFolder spares the folder while the book holds data.
        book->Reset();
        Refuse(error);
    }
}

void LrrController::OnBookDataLoaded() { WordTooltipController::Setup(mWordList, Book::Instance.Get()); }

// What stood there stays until the first page can be seen.
void LrrController::OnPageLoaded(int) {
    // Later pages skip this block and just have their reading kept.
    if (mPhase == Phase::Launching) {
        mPhase = Phase::Reading;
        PresenterNavigator::OpenScreen("Book");
        // Added after the book screen was opened, which might otherwise itself count as leaving
        // the book.
        PresenterNavigator::EventFullScreenOpening.Add(this, &LrrController::OnBookLeft);
    }
    KeepReading();
}

// A damaged archive goes too, or Play would fail for ever and Download never come back. A sound one only
// lacks room, and can be opened once there is some.
void LrrController::Refuse(const std::exception& reason) {
    CleanUp();
    if (dynamic_cast<const FormatError*>(&reason)) DeleteFile();
    // Whether the archive still exists decides which button stands beside the failure sign: Play
    // if it does, Download if it was deleted here or already in Play.
    Fail(reason.what(), Model::ErrorCode::InvalidData,
         Files::Exists(mLrrFileName) ? State::StoredButFailed : State::Failed);
}

// Ending

// Another screen, such as that of a link, takes the place of the book.
void LrrController::OnBookLeft() { End(std::nullopt); }

void LrrController::End(std::optional<bool> isFinished) {
    const Book& book = *Book::Instance;
    ReadingEvents::isRewardScreenShowing = true;
    // Must come before the next screen is opened: with OnBookLeft still attached, that could end
    // the book a second time.
    CleanUp();

    // Also brings mAchievement up to date, which ChooseScreen reads below.
    HandInReading();
    if (BookStatistics::Instance && book.GetData()) BookStatistics::Instance->SendBookData(*book.GetData());
    // False and nothing differ: a book closed unfinished leads to its details, while nothing means
    // that another screen is already on its way.
    if (isFinished) {
        const auto next = BookEnding::ChooseScreen(mBook, mAchievement, *isFinished);
        PresenterNavigator::OpenScreen(next.name, next.params);
    }
    LocalData::SaveAfterBookEnded();
    ReadingEvents::EventBookClosed();
}

BookReadingData LrrController::GetReading() const {
    BookReadingData reading = Book::Instance->GetReadData();
    reading.bookId = mBook.bookId;
    return reading;
}

// A program that is killed never sees the end of the book.
void LrrController::KeepReading() {
    if (BookStatistics::Instance) BookStatistics::Instance->KeepReadingData(GetReading());
    // Each page starts the wait anew, so that one call is pending and not one for every page
    // turned.
    CancelCalls("KeepReading");
    CallLater("KeepReading", BookStatistics::secondsToKeepAgain);
}

void LrrController::HandInReading() {
    const BookReadingData reading = GetReading();
    // Counted before it is sent, or this reading might already be part of the earlier progress and
    // its win be lost.
    mAchievement.Add(BookEnding::Count(mBook, reading));
    if (BookStatistics::Instance) BookStatistics::Instance->SendReadingData(reading);
}

// Each day gets its own minutes, though the book was left open.
void LrrController::OnMyAppReturned() {
    if (mPhase != Phase::Reading || !Book::Instance->IsReadingOfEarlierDay()) return;
    HandInReading();
    Book::Instance->BeginNewReading();
}

// A pause leaves everything as it is.
void LrrController::OnMyAppQuit() {
    if (mPhase == Phase::Reading && !Application::HasQuit()) return KeepReading();
    if (mPhase == Phase::Idle || !Application::HasQuit()) return;
    if (mPhase == Phase::Launching) return CleanUp();
    OnBookLeft();
    // Before SendResults, so that the result written here is still sent.
    Book::Instance->Reset();  // a game that is running writes its result
    if (BookStatistics::Instance) BookStatistics::Instance->SendResults();  // no further frame will
}

// Leaves mBook and the file names alone, since Refuse and End still use them afterwards.
void LrrController::CleanUp() {
    mPhase = Phase::Idle;
    CancelCalls();
    // Ends a request that is still running, so that a late answer can't open a book that was given
    // up.
    mWordListRequest.reset();
    mWordList.clear();
    PresenterNavigator::EventFullScreenOpening.Remove(this, &LrrController::OnBookLeft);
    if (const auto& book = Book::Instance) {
        book->EventBookEnded.Remove(this, &LrrController::BookEnded);
        book->EventDataLoaded.Remove(this, &LrrController::OnBookDataLoaded);
        book->EventPageLoaded.Remove(this, &LrrController::OnPageLoaded);
    }
    DeleteFolder();
}

void LrrController::DeleteFolder() {
    if (mFolderName.empty()) return;
    // While the book is open its files may be read; the next start removes them.
    const bool isOpen = Book::Instance && Book::Instance->GetData();
    // When the program quits, the folder goes even if the book is still open.
    if (!isOpen || Application::HasQuit()) Files::Remove(mFolderName);
}

void LrrController::DeleteFile() {
    // A file that can't be removed now is put on the list of remains.
    if (Files::Exists(mLrrFileName) && !Files::Remove(mLrrFileName))
        BookRemainsController::AddNewBookFileRemain(mLrrFileName);
}
