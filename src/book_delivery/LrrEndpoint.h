#pragma once

#include <string>

#include "book_delivery/FileDownload.h"

// The queue of book archives to download, one entry for each book. Only the first is ever on the wire;
// `LrrHandler` collects it and starts the next.
namespace LrrEndpoint {

// Nothing happens when the book is queued or running already. `bookLink` is its direct link, or empty.
void StartDownloadLrr(const std::string& bookId, const std::string& apiBookId, const std::string& bookLink);
void StartNextIfNeccessary();

bool IsDownloading(const std::string& bookId);  // queued or running
// 0 while it waits; 1 when it has ended, well or not, and for a book that is not in the queue.
float GetProgress(const std::string& bookId);

// Takes the book out of the queue and reports how its download ended; nothing for a book that is not in it.
void GetResult(const std::string& bookId, const DownloadCallback& callback,
               const ErrorMessage& errorCallback);
void RemoveBookDownload(const std::string& bookId);

}  // namespace LrrEndpoint
