#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "scene/Component.h"

class Graphic;
class Image;
class PictureFetch;
class RawImage;
class Texture;

// One request to show a remote picture, on an object of its own that goes shortly after the request ends:
//   Pictora::get().load(url).into(image).setFadeTime(0.3f).start();
// Its notices come in this order: start, downloaded, texture loaded, loaded (after the fade), end.
class Pictora : public Component {
public:
    using Action = std::function<void()>;

    static constexpr const char* stoppedMessage = "Stopped";
    static bool ENABLE_GLOBAL_LOGS;

    static Pictora& get();
    ~Pictora() override;

    Pictora& load(std::string url);
    Pictora& into(Image& image);
    Pictora& into(RawImage& image);
    Pictora& setFadeTime(float seconds);
    Pictora& setLoadingPlaceholder(Image* image);  // its picture and its colour
    Pictora& setLoadingPlaceholder(std::shared_ptr<Texture> texture);
    Pictora& setErrorPlaceholder(std::shared_ptr<Texture> texture);
    Pictora& setCached(bool isCached);
    Pictora& setEnableLog(bool isEnabled);

    // Downloaded and error actions add up; each of the others replaces the one before.
    Pictora& withStartAction(Action action);
    Pictora& withDownloadedAction(Action action);
    Pictora& withDownloadProgressChangedAction(std::function<void(int percent)> action);
    Pictora& withTextureLoadedAction(Action action);
    Pictora& withLoadedAction(Action action);
    Pictora& withErrorAction(std::function<void(const std::string& message)> action);
    Pictora& withEndAction(Action action);

    void start();
    Pictora& Stop();

    const Graphic* GetTarget() const { return mTarget.Get(); }
    bool IsLoading() const { return mFetch != nullptr; }  // started, and the picture is not there yet
    bool IsSuccess() const { return mIsSuccess; }

    static std::string GetCachedFile(const std::string& url);  // where it is kept once it has loaded
    static void ClearCache(const std::string& url);
    static void ClearAllCachedFiles();

protected:
    void OnDestroy() override;

private:
    void ShowLoadingLook();
    void Fetch();
    Routine WatchProgress();
    void TellProgress(int percent);
    Routine Show(std::shared_ptr<Texture> texture);
    void SetTexture(std::shared_ptr<Texture> texture);
    void Fail(const std::string& message);
    void Finish();
    Routine DestroySoon();
    Pictora& Log(std::string_view text, std::string_view detail = "");

    std::optional<std::string> mUrl;
    Ref<Graphic> mTarget;
    float mFadeTime = 1;
    bool mIsCached = true;
    bool mIsLogging = false;
    Ref<Image> mLoadingImage;
    std::shared_ptr<Texture> mLoadingPlaceholder;
    std::shared_ptr<Texture> mErrorPlaceholder;

    Action mOnStart, mOnTextureLoaded, mOnLoaded, mOnEnd;
    std::function<void(int)> mOnProgress;
    Event<> mOnDownloaded;
    Event<const std::string&> mOnError;

    std::shared_ptr<PictureFetch> mFetch;
    std::optional<Color> mOriginalColor;
    bool mIsStarted = false;
    bool mIsSuccess = false;
    bool mIsStopped = false;
    bool mIsFinished = false;
};
