/*
 * Keeps a single download in one static pointer; starting another replaces it, which aborts the
 * old one.
 */
#include "book_delivery/AudioEndpoint.h"

namespace {

std::unique_ptr<FileDownload> download;

}  // namespace

void AudioEndpoint::StartDownloadAudio(const std::string& soundTrackUrl) {
    download = std::make_unique<FileDownload>(HttpRequest{.address = soundTrackUrl});
    download->Start();
}

void AudioEndpoint::StopDownload() { download = nullptr; }

bool AudioEndpoint::IsDownloading() { return download && !download->IsDone(); }

float AudioEndpoint::GetProgress() { return download ? download->GetProgress() : 1; }

void AudioEndpoint::GetResult(const DownloadCallback& callback, const ErrorMessage& errorCallback) {
    // Taken out first, so the callback can start a new download. The old one and its file go when
    // Report returns.
    if (const auto ended = std::move(download)) ended->Report(callback, errorCallback);
}
