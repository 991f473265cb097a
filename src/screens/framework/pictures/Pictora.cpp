/*
 * Carries one request for a remote picture from its settings to the end of its object. The setters
 * store what is wanted; start checks it, shows the loading look and creates a PictureFetch, whose
 * listeners lead to Show or Fail. Show sets the texture and fades it in. Success, failure and Stop
 * all meet in Finish, which does its work once and then has the object destroyed. Actions may call
 * Stop at many points, so mIsStopped is read again before work goes on.
 */
#include "screens/framework/pictures/Pictora.h"

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "net/HttpAddress.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/PictureCache.h"
#include "screens/framework/pictures/PictureFetch.h"

namespace {

constexpr PictureCache cache("pictora");

// By value: an action may replace itself.
void Tell(Pictora::Action action) {
    if (action) RunGuarded("Pictora", action);
}

}  // namespace

// Governs the messages about cleared cache files; a request's own messages depend on setEnableLog
// and are off at first.
bool Pictora::ENABLE_GLOBAL_LOGS = true;

Pictora& Pictora::get() { return SceneObject::Create("Pictora").Add<Pictora>(); }

Pictora::~Pictora() = default;

Pictora& Pictora::load(std::string url) {
    mUrl = std::move(url);
    return mIsLogging ? Log("Url set : ", HttpAddress::WithoutQuery(*mUrl)) : *this;
}

Pictora& Pictora::into(Image& image) {
    mTarget = &image;
    return Log("Target as UIImage set : ", image.GetName());
}

Pictora& Pictora::into(RawImage& image) {
    mTarget = &image;
    return Log("Target as Renderer set : ", image.GetName());
}

Pictora& Pictora::setFadeTime(float seconds) {
    mFadeTime = seconds;
    return Log("Fading time set : ", Numbers::ToText(seconds));
}

Pictora& Pictora::setLoadingPlaceholder(Image* image) {
    if (!image) return *this;
    mLoadingImage = image;
    const auto& sprite = image->GetSprite();
    // The texture is taken now, but the colour is read from the image when the request starts.
    return sprite && sprite->texture ? setLoadingPlaceholder(sprite->texture) : *this;
}

Pictora& Pictora::setLoadingPlaceholder(std::shared_ptr<Texture> texture) {
    mLoadingPlaceholder = std::move(texture);
    return Log("Loading placeholder has been set.");
}

Pictora& Pictora::setErrorPlaceholder(std::shared_ptr<Texture> texture) {
    mErrorPlaceholder = std::move(texture);
    return Log("Error placeholder has been set.");
}

Pictora& Pictora::setCached(bool isCached) {
    mIsCached = isCached;
    return Log("Cache enabled : ", isCached ? "True" : "False");
}

Pictora& Pictora::setEnableLog(bool isEnabled) {
    mIsLogging = isEnabled;
    // The fixed text holds: Log writes nothing while the flag is off, so this appears only when
    // logging was turned on.
    return Log("Logging enabled : ", "True");
}

Pictora& Pictora::withStartAction(Action action) {
    mOnStart = std::move(action);
    return Log("On start action set : ");
}

Pictora& Pictora::withDownloadedAction(Action action) {
    if (action) mOnDownloaded.Add(*this, std::move(action));
    return Log("On downloaded action set : ");
}

Pictora& Pictora::withDownloadProgressChangedAction(std::function<void(int)> action) {
    mOnProgress = std::move(action);
    return Log("On download progress changed action set : ");
}

Pictora& Pictora::withTextureLoadedAction(Action action) {
    mOnTextureLoaded = std::move(action);
    return Log("On texture loaded action set : ");
}

Pictora& Pictora::withLoadedAction(Action action) {
    mOnLoaded = std::move(action);
    return Log("On loaded action set : ");
}

Pictora& Pictora::withErrorAction(std::function<void(const std::string&)> action) {
    if (action) mOnError.Add(*this, std::move(action));
    return Log("On error action set : ");
}

Pictora& Pictora::withEndAction(Action action) {
    mOnEnd = std::move(action);
    return Log("On end action set : ");
}

void Pictora::start() {
    // A second start does nothing, and neither does a start after Stop, so a stopped request that
    // still stands in a queue stays quiet.
    if (mIsStopped || std::exchange(mIsStarted, true)) return;
    if (!mUrl) return Fail("Url has not been set. Use 'load' funtion to set image url.");
    if (HttpAddress::Normalize(*mUrl).empty()) return Fail("Url is not correct.");
    if (!mTarget) return Fail("Target has not been set. Use 'into' function to set target component.");

    Log("Start Working.");
    Tell(mOnStart);
    // The start action may have called Stop, which has already finished the request.
    if (mIsStopped) return;
    ShowLoadingLook();
    Fetch();
}

Pictora& Pictora::Stop() {
    if (mIsStopped || mIsFinished) return *this;
    // Set before the error actions run, so that whatever they call sees the request as stopped.
    // Routines are stopped before Finish, because Finish starts the one that destroys the object.
    // Listeners get stoppedMessage as an error, then the end action runs.
    mIsStopped = true;
    StopRoutines();
    mOnError(stoppedMessage);
    Finish();
    return *this;
}

std::string Pictora::GetCachedFile(const std::string& url) { return cache.GetFile(url); }

void Pictora::ClearCache(const std::string& url) {
    if (Files::Remove(cache.GetFile(url)) && ENABLE_GLOBAL_LOGS) {
        LogInfo("[Pictora] Cached file has been cleared: " + HttpAddress::WithoutQuery(url));
    }
}

void Pictora::ClearAllCachedFiles() {
    if (Files::Remove(cache.GetFolder()) && ENABLE_GLOBAL_LOGS) {
        LogInfo("[Pictora] All Pictora cached files has been cleared.");
    }
}

// The fetch's listeners hold a plain pointer to this object, so the fetch is let go with it.
void Pictora::OnDestroy() { mFetch = nullptr; }

void Pictora::ShowLoadingLook() {
    if (!mTarget) return;
    if (mLoadingPlaceholder) SetTexture(mLoadingPlaceholder);
    // Kept before the loading colour replaces it, since Show fades towards this colour and its
    // alpha.
    mOriginalColor = mTarget->GetColor();
    if (mLoadingImage) mTarget->SetColor(mLoadingImage->GetColor());
}

void Pictora::Fetch() {
    const Vec2 size = mTarget ? PictureFetch::GetShownSize(mTarget->GetRect()) : Vec2();
    PictureFetch::Listeners listeners{
        .onDownloaded =
            [this] {
                mOnDownloaded();
                // WatchProgress looks once per frame and may miss the end of the download, so the
                // full 100 is told here.
                if (!mIsStopped) TellProgress(100);
            },
        .onLoaded = [this](std::shared_ptr<Texture> texture) { StartRoutine(Show(std::move(texture))); },
        .onError = [this](const std::string& message) { Fail(message); }};
    mFetch = std::make_shared<PictureFetch>(cache, *mUrl, size, std::move(listeners));
    mFetch->Start();
    // Start may already have reached a listener that cleared mFetch, hence the check. Without a
    // download there is no progress to watch.
    if (mFetch && mFetch->IsDownloading()) StartRoutine(WatchProgress());
}

Routine Pictora::WatchProgress() {
    Log("Download started.");
    while (mFetch && mFetch->IsDownloading()) {
        // The fraction is cut, not rounded: 0.256 is told as 25.
        TellProgress(int(mFetch->GetProgress() * 100));
        co_await NextFrame();
    }
}

void Pictora::TellProgress(int percent) {
    if (mOnProgress) Tell([action = mOnProgress, percent] { action(percent); });
    Log("Downloading progress : ", std::to_string(percent) + "%");
}

Routine Pictora::Show(std::shared_ptr<Texture> texture) {
    // Cleared before the fade, so IsLoading turns false and LazyLoader can give the place to
    // another request while this one still fades.
    mFetch = nullptr;
    Log("Start loading image.");
    if (mTarget) {
        SetTexture(std::move(texture));
        const Color color = mOriginalColor.value_or(mTarget->GetColor());
        if (mTarget.As<Image>()) Tell(mOnTextureLoaded);

        const double start = Clock::GetTime();
        // The target may vanish during the fade; the loop then ends and the request still
        // finishes.
        while (mTarget && !mIsStopped) {
            const float part =
                mFadeTime > 0 ? std::min(float(Clock::GetTime() - start) / mFadeTime, 1.0f) : 1;
            mTarget->SetColor(color.WithAlpha(color.a * part));
            if (part >= 1) break;
            co_await NextFrame();
        }
    }
    // Stop has already told the error and end actions, so the loaded action must not follow.
    if (mIsStopped) co_return;
    Tell(mOnLoaded);
    Log("Image has been loaded.");
    // The loaded action may itself call Stop, and then the request doesn't count as a success.
    mIsSuccess = !mIsStopped;
    Finish();
}

// Needs a live target, which both callers check: what is not an Image is taken to be a RawImage,
// the other kind that into accepts.
void Pictora::SetTexture(std::shared_ptr<Texture> texture) {
    if (const auto image = mTarget.As<Image>()) {
        const auto sprite = Sprite::Create(std::move(texture));
        sprite->name = "Generated_Lirra";
        image->SetSprite(sprite);
    } else {
        mTarget.As<RawImage>()->SetTexture(std::move(texture));
    }
}

void Pictora::Fail(const std::string& message) {
    if (mIsLogging) LogError("[Pictora] Error : " + message);
    mOnError(message);
    // The error actions may have called Stop, in which case no placeholder is shown. Otherwise it
    // goes through Show and fades in as a picture does, and Finish follows from there.
    if (mErrorPlaceholder && !mIsStopped) {
        StartRoutine(Show(mErrorPlaceholder));
    } else {
        Finish();
    }
}

void Pictora::Finish() {
    // An action that calls Stop can bring the request here twice; the end action still runs once.
    if (std::exchange(mIsFinished, true)) return;
    mFetch = nullptr;
    Log("Operation has been finished.");
    // The fetch is given the cache in either case, so turning caching off means removing the file
    // afterwards.
    if (!mIsCached && mUrl) Files::Remove(cache.GetFile(*mUrl));
    Tell(mOnEnd);
    if (IsRunning()) StartRoutine(DestroySoon());
}

Routine Pictora::DestroySoon() {
    // Stop returns a reference to this object after Finish, so the object has to outlive that
    // call.
    co_await Seconds{0.05f};
    GetObject().Destroy();
}

Pictora& Pictora::Log(std::string_view text, std::string_view detail) {
    if (mIsLogging) LogInfo(std::string("[Pictora] ").append(text).append(detail));
    return *this;
}
