/*
 * Plays one film inside a page layer. Load reads the layer's variables, listens to the page's
 * events and has the VideoPlayer open the first resource; each way out of loading ends in
 * LoadFinished, with or without a film. The film then stays paused until the page, a timeline or
 * an action starts it. mAutoPlay decides whether page events may start it, and timelines switch
 * that flag too. ShowTexture copies the player's picture to the RawImage on every frame.
 */
#include "book_runtime/layers/VideoLayer.h"

#include <limits>

#include "base/Logging.h"
#include "base/Numbers.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "content_log/Log.h"
#include "draw/RawImage.h"
#include "media/VideoPlayer.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(VideoLayer);

using Xml::VariableType;

namespace {

// A film so close to its end is left there: it would only flash.
constexpr float nearEnd = 0.1f;

std::string Mark(const std::string& text, bool isTooMuch) {
    return isTooMuch ? "<color=red>" + text + "</color>" : text;
}

// Tells those who make books what is too large for the devices.
std::string Summarise(const std::string& layer, const VideoPlayer& player) {
    const int width = player.GetWidth();
    const int height = player.GetHeight();
    const std::string size = "Size: [" + std::to_string(width) + "x" + std::to_string(height) + "].";
    const std::string rate = "Framerate: [" + Numbers::ToText(player.GetFrameRate()) + "].";
    // A film of 1280x750 at 25 frames a second is still unmarked; at 1281 wide the size turns red,
    // at 26 frames the rate.
    return "Video loaded for layer [" + layer + "]. Length: [" + Numbers::ToText(player.GetLength()) + "]. " +
           Mark(size, width > 1280 || height > 750) + " " + Mark(rate, player.GetFrameRate() > 25);
}

}  // namespace

void VideoLayer::Describe(Fields& fields) {
    Layer::Describe(fields);
    fields("resizeOnLoad", mResizeOnLoad);
    fields.Value("length", &VideoLayer::Length)
        .Value("isPlaying", &VideoLayer::IsPlaying)
        .Operation("PlayVideo", &VideoLayer::PlayVideo)
        .Operation("PauseVideo", &VideoLayer::PauseVideo)
        .Operation("JumpToTime", &VideoLayer::JumpToTime);
}

void VideoLayer::OnCreate() {
    Layer::OnCreate();
    // Both are used without a check from here on, so the object has to carry them before Load
    // runs.
    mPlayer = GetObject().Get<VideoPlayer>();
    mPlayerTarget = GetObject().Get<RawImage>();
}

// Loading

void VideoLayer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    Layer::Load(aPage, std::move(aData));
    // Read before the resource is loaded, because LoadResource hands mIsLooping to the player.
    mAutoPlay = GetVariableValue<bool>(VariableType::Autoplay);
    mIsLooping = GetVariableValue<bool>(VariableType::Loop);
    aPage->EventPagePlay.Add(this, &VideoLayer::OnPagePlay);
    aPage->EventPageStop.Add(this, &VideoLayer::StopVideo);
    aPage->EventPagePause.Add(this, &VideoLayer::PauseVideo);
    aPage->EventPageResume.Add(this, &VideoLayer::OnPageResumed);
    if (mData->resources.empty()) return LoadFinished();
    LoadResource(mData->resources.front(), 0);
}

void VideoLayer::LoadResource(const std::string& aGuid, int) {
    const ResourceHandler* store = ResourceHandler::Instance.Get();
    if (!store || !store->Get(aGuid)) {
        Log::Note("Video can't be loaded, resource entry doesn't exist!", aGuid);
        // Lets go of a film that was loaded earlier, so that it isn't shown in place of the one
        // that is missing.
        mPlayer->Close();
        return LoadFinished();
    }
    mIsLoading = true;
    const std::string path = store->GetFilePath(aGuid);
    if (path.empty()) {
        Log::Note("The layer [" + GetLayerName() + "] can't be loaded, resource missing!", aGuid);
        return LoadFinished();
    }
    mPlayer->SetLooping(mIsLooping);
    // The outcome isn't looked at: a film that fails to open ends the loading as well.
    mPlayer->Load(path, [this](bool) { LoadFinished(); });
}

void VideoLayer::LoadFinished() {
    Layer::LoadFinished();
    OnResourceLoaded();
    Log::Note(Summarise(GetLayerName(), *mPlayer), "");
    // Halves both sides by whole-number division, so 1280x750 is drawn at 640x375.
    if (Config::Instance && Config::Instance->mLowQuality) {
        mPlayer->SetTextureSize(mPlayer->GetWidth() / 2, mPlayer->GetHeight() / 2);
    }
    mPlayer->Pause();
    ShowTexture();
}

// Without a picture there is nothing to show, not even a plain rectangle.
void VideoLayer::ShowTexture() {
    // Runs after loading and on every frame, since the player may get or change its texture later.
    // An unchanged texture ends it early.
    const auto texture = mPlayer->GetTexture();
    mPlayerTarget->SetEnabled(texture != nullptr);
    if (mPlayerTarget->GetTexture() == texture) return;
    mPlayerTarget->SetTexture(texture);
    if (!texture) return;
    // The exchange clears the flag, so just the first picture sets the layer's size and later ones
    // keep it.
    if (std::exchange(mResizeOnLoad, false)) {
        SetSize({static_cast<float>(mPlayer->GetWidth()), static_cast<float>(mPlayer->GetHeight())});
    }
    LogInfo("video size changed");
}

void VideoLayer::OnFrame() {
    Layer::OnFrame();
    ShowTexture();
}

void VideoLayer::UpdateFromVariable(VariableType aType) {
    Layer::UpdateFromVariable(aType);
    if (aType == VariableType::Autoplay) mAutoPlay = GetVariableValue<bool>(aType);
    // A change of looping reaches the player at once; one of autoplay counts from the next time
    // the page plays or resumes.
    if (aType == VariableType::Loop) {
        mIsLooping = GetVariableValue<bool>(aType);
        mPlayer->SetLooping(mIsLooping);
    }
}

// Playing

float VideoLayer::Length() const { return mPlayer->GetLength(); }
bool VideoLayer::IsPlaying() const { return mPlayer->IsPlaying(); }

void VideoLayer::PlayVideo() {
    if (mPlayer->IsPrepared()) mPlayer->Play();
}

void VideoLayer::PauseVideo() {
    if (mPlayer->IsPlaying()) mPlayer->Pause();
}

void VideoLayer::JumpToTime(float aTime) {
    const float length = Length();
    // A length of zero means there is no film to move in, and it would also be the divisor of fmod
    // below.
    if (length < std::numeric_limits<float>::min()) return;
    if (aTime >= length && !mIsLooping) return mPlayer->SetPosition(length);
    // In a looping film of 10 s, 23 becomes 3. 9.95 is only 0.05 s from the end, so the film stays
    // where it is.
    const float time = aTime < length ? aTime : std::fmod(aTime, length);
    if (std::abs(time - length) > nearEnd) mPlayer->SetPosition(time);
}

void VideoLayer::Reset() {
    Layer::Reset();
    if (mPlayer->IsPlaying()) mPlayer->Stop();
}

void VideoLayer::OnPagePlay() {
    if (!mAutoPlay || !mPlayer->IsPrepared()) return;
    // Goes back to the beginning first, as an earlier visit may have left the film part of the way
    // through.
    JumpToTime(0);
    PlayVideo();
}

void VideoLayer::OnPageResumed() {
    // Goes on from where it was paused, unlike OnPagePlay.
    if (mAutoPlay && mPlayer->IsPaused()) PlayVideo();
}

void VideoLayer::OnTimelineActivate() {
    // Stays set when the page isn't running, so that the film starts once the page plays.
    mAutoPlay = true;
    if (GetPage() && GetPage()->IsPlaying() && !GetPage()->IsPaused()) PlayVideo();
}

void VideoLayer::OnTimelineDeactivate() {
    // Cleared as well as paused, or resuming the page would start the film again.
    mAutoPlay = false;
    PauseVideo();
}
