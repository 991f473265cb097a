#pragma once

#include <functional>
#include <string>

#include "data_model/ErrorCode.h"
#include "scene/Component.h"

// Where book archives are kept, and who is told about their downloads. All state is static; downloads move on
// only while a component of this kind runs.
class LrrHandler : public Component {
public:
    using ProgressCallback = std::function<void(float progress)>;
    using DoneCallback = std::function<void(const std::string& archiveFile)>;

    static std::string BookName(const std::string& bookId, const std::string& version);  // "123_4"
    // Both are empty for an id or version that could lead out of the folder of the books.
    static std::string LrrFileName(const std::string& bookId, const std::string& version);
    static std::string LrrFolderName(const std::string& bookId,
                                     const std::string& version);  // to unpack into

    static bool HasDownloaded(const std::string& bookId, const std::string& version);
    static bool IsDownloading(const std::string& bookId);

    // Watches a download that is queued or running, in place of whoever watched that book before. The
    // progress is told every frame, and as 1 just before `done` or `error`. Each callback is optional.
    static void Subscribe(const std::string& bookId, const std::string& version, ProgressCallback progress,
                          DoneCallback done, ErrorMessage error);
    static void DownloadAndSubscribe(const std::string& bookId, const std::string& version,
                                     ProgressCallback progress, DoneCallback done, ErrorMessage error);
    static void ClearLastSubscriptions(const std::string& bookId);
    // Downloads go on and are stored, but no `done` is called: a screen that was left opens no book.
    static void ClearAllSubscription();

protected:
    void OnCreate() override;
    void OnFrame() override;
};
