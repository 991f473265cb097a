/*
 * Connects the download queue with those who wait for a book, and decides where its archive is
 * stored. `DownloadAndSubscribe` records the callbacks and queues the book. From then on `OnFrame`
 * polls the queue, tells the progress, and moves a finished archive to its final path before
 * `done` is called. Subscriptions and queue are matched by book id alone, so a second version of
 * the same book replaces the first subscription.
 */
#include "book_delivery/LrrHandler.h"

#include "base/Files.h"
#include "base/Guard.h"
#include "base/Numbers.h"
#include "book_delivery/LrrEndpoint.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "local_db/LrrPaths.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

// Held by `shared_ptr`, so `OnFrame` can go on using one that a callback has just taken off the
// list.
struct ProgressEvent {
    std::string bookId;
    std::string archiveFile;
    LrrHandler::ProgressCallback progress;
    LrrHandler::DoneCallback done;
    ErrorMessage error;
};

std::vector<std::shared_ptr<ProgressEvent>> subscriptions;

// Sample books are copies of real ones, with a million added to the id.
std::string GetApiBookId(const std::string& bookId, bool isSample) {
    // For a sample, "1000123" gives "123". An id that isn't a number, or doesn't fit in 32 bits,
    // is returned unchanged.
    const auto number = Numbers::ParseInteger(bookId);
    if (!isSample || !number || !std::in_range<std::int32_t>(*number)) return bookId;
    return Numbers::ToText(*number - 1'000'000);
}

void OnDownloadFinished(const DownloadResult& result, const ProgressEvent& subscription) {
    // The move comes first and doesn't depend on `done`, so the archive is stored even after
    // `ClearAllSubscription`. An empty path ends in `error`, like a failed move.
    if (!subscription.archiveFile.empty() && Files::Move(result.file, subscription.archiveFile)) {
        if (subscription.done) subscription.done(subscription.archiveFile);
    } else if (subscription.error) {
        subscription.error("the archive can't be written", Model::ErrorCode::Exception);
    }
}

}  // namespace

REGISTER_COMPONENT(LrrHandler);

std::string LrrHandler::BookName(const std::string& bookId, const std::string& version) {
    return bookId + "_" + version;
}

std::string LrrHandler::LrrFileName(const std::string& bookId, const std::string& version) {
    const std::string folder = LrrFolderName(bookId, version);
    return folder.empty() ? "" : folder + "_book.lrr";
}

std::string LrrHandler::LrrFolderName(const std::string& bookId, const std::string& version) {
    using namespace std::string_view_literals;
    const std::string name = BookName(bookId, version);
    // The joined name is checked, which covers both parts: "123" and "4" pass as "123_4", while
    // "../1" gives an empty result. The `sv` literal matters, because a plain C string would end
    // at the `\0` and drop it from the set.
    const bool isSafe = name.find_first_of("/\\\0"sv) == name.npos && name.find("..") == name.npos;
    return isSafe ? LrrPaths::PathBase() + "/" + name : "";
}

bool LrrHandler::HasDownloaded(const std::string& bookId, const std::string& version) {
    return Files::Exists(LrrFileName(bookId, version));
}

bool LrrHandler::IsDownloading(const std::string& bookId) { return LrrEndpoint::IsDownloading(bookId); }

void LrrHandler::Subscribe(const std::string& bookId, const std::string& version, ProgressCallback progress,
                           DoneCallback done, ErrorMessage error) {
    ClearLastSubscriptions(bookId);
    subscriptions.push_back(std::make_shared<ProgressEvent>(ProgressEvent{
        bookId, LrrFileName(bookId, version), std::move(progress), std::move(done), std::move(error)}));
}

void LrrHandler::DownloadAndSubscribe(const std::string& bookId, const std::string& version,
                                      ProgressCallback progress, DoneCallback done, ErrorMessage error) {
    // This error is reported at once, before anything is subscribed or queued, and not from a
    // later frame.
    if (LrrFileName(bookId, version).empty()) {
        if (error) error("the book's id or version can't name a file", Model::ErrorCode::InvalidData);
        return;
    }
    Subscribe(bookId, version, std::move(progress), std::move(done), std::move(error));
    const auto book = LocalData::bookTable().GetById(bookId);
    // If the book is already queued, this does nothing and the new subscriber takes over the
    // running download. A book missing from the table counts as no sample and has no direct link.
    LrrEndpoint::StartDownloadLrr(bookId, GetApiBookId(bookId, book && book->isSample),
                                  book ? book->mediaUrl.value_or("") : "");
}

void LrrHandler::ClearLastSubscriptions(const std::string& bookId) {
    // Captured by value, because `bookId` may be the string inside the event that is erased here.
    std::erase_if(subscriptions, [bookId](const auto& each) { return each->bookId == bookId; });
}

void LrrHandler::ClearAllSubscription() {
    // Only `done` is dropped. The subscriptions must stay, since `OnFrame` needs them to collect
    // and store the archives; `progress` and `error` are still called.
    for (const auto& subscription : subscriptions) subscription->done = nullptr;
}

void LrrHandler::OnCreate() { PresenterNavigator::EventFullScreenOpening.Add(*this, &ClearAllSubscription); }

void LrrHandler::OnFrame() {
    std::vector<std::shared_ptr<ProgressEvent>> finished;
    // Goes over a copy, because a progress callback may subscribe or clear and so change the list.
    // Those that are done are ended in a second pass.
    for (const auto& subscription : std::vector(subscriptions)) {
        const float progress = LrrEndpoint::GetProgress(subscription->bookId);
        if (subscription->progress)
            RunGuarded("download progress", [&] { subscription->progress(progress); });
        if (progress >= 1) finished.push_back(subscription);
    }
    for (const auto& subscription : finished) {
        // Taken off the list before its end is reported, so a callback that subscribes to the same
        // book again isn't removed with it.
        if (std::erase(subscriptions, subscription) == 0) continue;  // replaced by a callback meanwhile
        RunGuarded("end of a download", [&] {
            // If the book isn't in the queue, neither `done` nor `error` is called, though the
            // progress was told as 1.
            LrrEndpoint::GetResult(
                subscription->bookId,
                [&](const DownloadResult& result) { OnDownloadFinished(result, *subscription); },
                subscription->error);
        });
    }
    // Comes last, so the place freed by a collected download is filled in the same frame.
    LrrEndpoint::StartNextIfNeccessary();
}
