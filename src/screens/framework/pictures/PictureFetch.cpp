/*
 * Gets a picture's file from the cache or the network, then has it decoded into a texture. Start
 * goes straight to Decode when the file is there; otherwise it joins a Download, whose end leads
 * through OnDownloadEnded to Decode or onError. Downloads are shared through a map of weak
 * pointers, so the map keeps none of them alive.
 */
#include "screens/framework/pictures/PictureFetch.h"

#include <map>

#include "base/Event.h"
#include "base/Files.h"
#include "draw/OutsidePictures.h"
#include "net/HttpAddress.h"
#include "net/HttpClient.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/PictureCache.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

class PictureFetch::Download : public Subscriber, public std::enable_shared_from_this<Download> {
public:
    Event<const std::string&> eventEnded;  // with the error, if there was one

    static std::shared_ptr<Download> JoinOrStart(const std::string& url, const std::string& file) {
        static std::map<std::string, std::weak_ptr<Download>> running;
        std::erase_if(running, [](const auto& entry) { return entry.second.expired(); });
        auto download = running[file].lock();
        // A finished exchange may linger while its listeners are told; whoever joined it then
        // could miss the end, so a new one starts.
        if (!download || download->mExchange->IsDone()) {
            running[file] = download = std::make_shared<Download>(url, file);
        }
        return download;
    }

    Download(const std::string& url, const std::string& file) {
        HttpRequest request;
        request.address = url;
        request.stallLimit = 30;
        request.timeLimit = 180;
        request.sizeLimit = 32 << 20;
        // Written under another name and moved when complete, so that Start doesn't take half a
        // file for a picture.
        request.file = file + ".part";
        mExchange = HttpClient::Send(*this, request, [this, draft = request.file, file](HttpAnswer answer) {
            const auto kept = shared_from_this();  // while those who are told let go of it
            if (!answer.IsSuccess()) return eventEnded(answer.GetFailure());
            eventEnded(Files::Move(draft, file) ? "" : "the file can't be written");
        });
    }

    float GetProgress() const { return mExchange->GetProgress(); }

private:
    std::shared_ptr<HttpExchange> mExchange;
};

PictureFetch::PictureFetch(const PictureCache& cache, const std::string& url, Vec2 shownSize,
                           Listeners listeners)
    : mUrl(HttpAddress::Normalize(url)),
      mFile(cache.GetFile(url)),
      mShownSize(shownSize),
      mListeners(std::move(listeners)) {}

PictureFetch::~PictureFetch() = default;

void PictureFetch::Start() {
    if (mUrl.empty()) return std::function(mListeners.onError)("Url is not correct.");
    if (Files::Exists(mFile)) return Decode();
    mDownload = Download::JoinOrStart(mUrl, mFile);
    mDownload->eventEnded.Add(this, &PictureFetch::OnDownloadEnded);
}

float PictureFetch::GetProgress() const { return mDownload ? mDownload->GetProgress() : 1; }

Vec2 PictureFetch::GetShownSize(const RectTransform& rect) {
    float scale = 1;
    // The outermost canvas wins, as each one found on the way up replaces the last: 100 by 50
    // units under factors 3 and then 2 give 200 by 100.
    for (const SceneObject* object = &rect.GetObject(); object; object = object->GetParent()) {
        if (const auto* canvas = object->Get<Canvas>()) scale = canvas->GetScaleFactor();
    }
    return rect.GetSize() * scale;
}

void PictureFetch::OnDownloadEnded(const std::string& error) {
    // Let go first, so that IsDownloading is already false when a listener is called.
    mDownload = nullptr;
    if (error.empty()) return Decode();
    std::function(mListeners.onError)("Error while downloading the image : " + error);
}

// Listeners are called through copies, which outlive a fetch that they destroy.
void PictureFetch::Decode() {
    // Holds copies instead of the fetch. A file that can't be decoded is removed, so that the next
    // Start downloads it again.
    const auto answer = [file = mFile, listeners = mListeners](std::shared_ptr<Texture> texture) {
        if (texture) return listeners.onLoaded(std::move(texture));
        Files::Remove(file);
        listeners.onError("Loading image file has been failed.");
    };
    OutsidePictures::Load(*this, mFile, answer, mShownSize);
    // Comes last because the listener may destroy the fetch; it is also called for a file that was
    // in the cache already.
    if (const auto onDownloaded = mListeners.onDownloaded) onDownloaded();
}
