#pragma once

#include <string>

#include "book_delivery/FileDownload.h"

// Downloads the soundtrack of one audio book at a time.
namespace AudioEndpoint {

// At once, in place of the download before it.
void StartDownloadAudio(const std::string& soundTrackUrl);
void StopDownload();

bool IsDownloading();
float GetProgress();  // 1 when it has ended, well or not, and without a download

// Reports how the download ended and forgets it; nothing without one.
void GetResult(const DownloadCallback& callback, const ErrorMessage& errorCallback);

}  // namespace AudioEndpoint
