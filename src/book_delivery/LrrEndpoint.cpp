/*
 * Keeps the downloads of book archives in one static queue and builds the request for each. A book
 * enters through `StartDownloadLrr`, and repeated calls of `StartNextIfNeccessary` start whichever
 * entry stands first. An entry that has ended keeps its place until `GetResult` or
 * `RemoveBookDownload` takes it out, and the next one starts only after that.
 */
#include "book_delivery/LrrEndpoint.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/AccountHandler.h"
#include "api/side/RegionProvider.h"
#include "net/HttpAddress.h"

namespace {

struct DownloadRequest {
    std::string bookId;
    std::unique_ptr<FileDownload> download;
};

std::vector<DownloadRequest>& GetQueue() {
    static std::vector<DownloadRequest> queue;
    return queue;
}

DownloadRequest* Find(const std::string& bookId) {
    // The pointer leads into the vector, so it holds only until an entry is added or erased.
    const auto entry = std::ranges::find(GetQueue(), bookId, &DownloadRequest::bookId);
    return entry == GetQueue().end() ? nullptr : &*entry;
}

HttpRequest MakeRequest(const std::string& apiBookId, const std::string& bookLink) {
    const std::string& service = APIRequestHandler::REALAPIBASE();
    // The direct link needs both: the Chinese region and a link that isn't empty. In all other
    // cases the address is built from the service.
    const bool isDirect =
        RegionProvider::CurrentRegion() == RegionProvider::Region::Chinese && !bookLink.empty();
    HttpRequest request;
    request.address = isDirect ? bookLink
                               : service + APIRequestHandler::MOBILE + "books/" +
                                     HttpAddress::Escape(apiBookId) + "/download";
    // The token is for our service alone.
    const bool isOurs = HttpAddress::HasSameOrigin(request.address, service);
    request.headers = {{"token", isOurs ? AccountHandler::GetAccessToken().value_or("") : ""}};
    return request;
}

}  // namespace

void LrrEndpoint::StartDownloadLrr(const std::string& bookId, const std::string& apiBookId,
                                   const std::string& bookLink) {
    if (IsDownloading(bookId)) return;
    // Made before the queue is touched: if this throws, the queue stays as it was.
    auto download = std::make_unique<FileDownload>(MakeRequest(apiBookId, bookLink));
    if (DownloadRequest* ended = Find(bookId)) {
        // A book whose download has ended but wasn't collected gets a new one in its old place, so
        // there is still one entry for each book.
        ended->download = std::move(download);
    } else {
        GetQueue().push_back({bookId, std::move(download)});
    }
}

void LrrEndpoint::StartNextIfNeccessary() {
    // `LrrHandler` calls this every frame, so `Start` also reaches a download that already runs or
    // has ended.
    if (!GetQueue().empty()) GetQueue().front().download->Start();
}

bool LrrEndpoint::IsDownloading(const std::string& bookId) {
    const DownloadRequest* entry = Find(bookId);
    return entry && !entry->download->IsDone();
}

float LrrEndpoint::GetProgress(const std::string& bookId) {
    const DownloadRequest* entry = Find(bookId);
    return entry ? entry->download->GetProgress() : 1;
}

void LrrEndpoint::GetResult(const std::string& bookId, const DownloadCallback& callback,
                            const ErrorMessage& errorCallback) {
    DownloadRequest* entry = Find(bookId);
    if (!entry) return;
    // Out of the queue first: a callback may queue the book again, or throw.
    const auto download = std::move(entry->download);
    // Must follow the move at once: the entry now holds a null download, which `IsDownloading` and
    // `GetProgress` would dereference.
    RemoveBookDownload(bookId);
    download->Report(callback, errorCallback);
}

void LrrEndpoint::RemoveBookDownload(const std::string& bookId) {
    // The id is captured by value, since `bookId` may refer to a string in the very entry that is
    // erased.
    std::erase_if(GetQueue(), [bookId](const DownloadRequest& entry) { return entry.bookId == bookId; });
}
