#include "book_delivery/FileDownload.h"

#include "api/engine/APIRequestHandler.h"
#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "net/HttpClient.h"

namespace {

int liveDownloads = 0;

// Not in the folder of the books, where every file counts as a whole archive.
std::string GetDraftFolder() { return Folders::GetData() + "/downloads"; }

bool IsWhole(const HttpAnswer& answer) { return answer.isWhole && answer.status == 200; }

}  // namespace

float FileDownload::stallLimit = 60;

FileDownload::FileDownload(HttpRequest request) : mRequest(std::move(request)) {
    static int lastNumber = 0;
    if (liveDownloads++ == 0) Files::Remove(GetDraftFolder());  // what a killed run has left
    mRequest.file = GetDraftFolder() + "/" + std::to_string(++lastNumber);
    mRequest.timeLimit = 0;
    mRequest.stallLimit = stallLimit;
    mRequest.sizeLimit = 0;
}

FileDownload::~FileDownload() {
    --liveDownloads;
    Files::Remove(mRequest.file);
}

void FileDownload::Start() {
    if (mExchange) return;
    mExchange = HttpClient::Send(*this, mRequest, [this](HttpAnswer answer) { OnAnswer(std::move(answer)); });
}

float FileDownload::GetProgress() const {
    if (IsDone()) return 1;
    return mExchange ? std::min(mExchange->GetProgress(), 0.99f) : 0;
}

// The file is on the disk before it can get its final name, so a power cut leaves no half one under that
// name.
void FileDownload::OnAnswer(HttpAnswer answer) {
    if (!IsWhole(answer)) {
        mAnswer = std::move(answer);
        return;
    }
    Background::Run<bool>(
        *this, [file = mRequest.file] { return Files::Sync(file); },
        [this, answer](std::optional<bool> isSynced) {
            mAnswer = isSynced == true ? answer : HttpAnswer{.error = "the download can't be written"};
        });
}

void FileDownload::Report(const DownloadCallback& callback, const ErrorMessage& errorCallback) const {
    const HttpAnswer answer = mAnswer.value_or(HttpAnswer());
    if (IsWhole(answer)) {
        if (callback) callback({mRequest.file});
    } else if (errorCallback) {
        errorCallback(answer.GetFailure(), APIRequestHandler::ConvertToErrorCode(answer.status));
    }
}
