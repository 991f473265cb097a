#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Geometry.h"
#include "base/Ref.h"

class PictureCache;
class RectTransform;
class Texture;

// Brings one picture from its address through a cache into memory; destroying it cancels that. Fetches of the
// same file share one download, which goes on as long as one of them wants it. What fails leaves no file.
class PictureFetch : public Subscriber {
public:
    // A listener may destroy the fetch.
    struct Listeners {
        std::function<void()> onDownloaded;  // the file is in the cache; optional
        std::function<void(std::shared_ptr<Texture>)> onLoaded;
        std::function<void(const std::string& message)> onError;
    };

    // The picture is shrunk as far as it still covers `shownSize`, in pixels.
    PictureFetch(const PictureCache& cache, const std::string& url, Vec2 shownSize, Listeners listeners);
    ~PictureFetch() override;

    void Start();
    bool IsDownloading() const { return mDownload != nullptr; }
    float GetProgress() const;

    // Of the rectangle at rest: a window that is still growing into view needs its pictures at full size.
    static Vec2 GetShownSize(const RectTransform& rect);

private:
    class Download;

    void OnDownloadEnded(const std::string& error);
    void Decode();

    const std::string mUrl;
    const std::string mFile;
    const Vec2 mShownSize;
    const Listeners mListeners;
    std::shared_ptr<Download> mDownload;
};
