#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "base/Ref.h"
#include "data_model/ErrorCode.h"
#include "net/HttpRequest.h"

class HttpExchange;

// A whole download, in a temporary file that is deleted after the callback unless it was moved away.
struct DownloadResult {
    std::string file;
};
using DownloadCallback = std::function<void(const DownloadResult&)>;

// One large GET, streamed to the disk. Destroying it aborts it and deletes what has arrived.
class FileDownload : public Subscriber {
public:
    static float stallLimit;  // seconds without a byte after which a download fails

    explicit FileDownload(HttpRequest request);
    ~FileDownload() override;
    FileDownload(const FileDownload&) = delete;

    void Start();
    bool IsDone() const { return mAnswer.has_value(); }
    float GetProgress() const;  // 1 only when it is done, well or not

    // Calls one of the two, if it is given. A download that is not done counts as failed.
    void Report(const DownloadCallback& callback, const ErrorMessage& errorCallback) const;

private:
    void OnAnswer(HttpAnswer answer);

    HttpRequest mRequest;
    std::shared_ptr<HttpExchange> mExchange;
    std::optional<HttpAnswer> mAnswer;
};
