/*
 * Downloads the sound of a question and limits how often it can be played. Load leads to Download
 * and, once the sound has arrived, to OnDecoded, which sets the player up with a fresh count. The
 * number of plays is the number of mListeningCircles, and OnFrame keeps the position and the
 * button in step with the source.
 */
#include "assessments/placement/AudioStem.h"

#include <algorithm>

#include "draw/Image.h"
#include "media/AudioClip.h"
#include "media/AudioSource.h"
#include "media/SoundDownload.h"
#include "net/HttpClient.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"

REGISTER_COMPONENT(AudioStem);

void AudioStem::Describe(Fields& f) {
    Component::Describe(f);
    f("source", mSource)("player", mPlayer)("playButton", mPlayButton)("position", mPosition)("counter",
                                                                                              mCounter);
    f("listeningCircles", mListeningCircles)("loader", mLoader)("loaderFill", mLoaderFill)("error", mError);
    f.Operation("PlayAudioIfAllowed", &AudioStem::PlayAudioIfAllowed)
        .Operation("Download", &AudioStem::Download);
}

void AudioStem::Load(std::string address) {
    mAddress = std::move(address);
    GetObject().SetActive(!mAddress.empty());
    if (!mAddress.empty()) Download();
}

void AudioStem::Download() {
    // Drops the earlier download first, so that its clip can't arrive in place of the new one.
    Drop();
    Show(State::Loading);
    mLoading = std::make_unique<Subscriber>();
    mExchange = SoundDownload::Start(*mLoading, mAddress, [this](auto clip) { OnDecoded(std::move(clip)); });
}

void AudioStem::OnDecoded(std::shared_ptr<AudioClip> clip) {
    // The clip must be tested before the next line moves it away; an empty one means failure.
    Show(clip ? State::Ready : State::Failed);
    mSource->SetClip(std::move(clip));
    mPlayCount = 0;
    ShowPlaysLeft();
}

void AudioStem::Drop() {
    mLoading.reset();
    mExchange.reset();
    if (mSource) mSource->SetClip(nullptr);
}

void AudioStem::Show(State state) {
    mLoader->SetActive(state == State::Loading);
    mError->SetActive(state == State::Failed);
    mPlayer->SetActive(state == State::Ready);
}

void AudioStem::PlayAudioIfAllowed() {
    if (mPlayCount >= std::ssize(mListeningCircles)) return;
    // A press during playback starts the sound anew and costs another play.
    mSource->Stop();
    mSource->Play();
    ++mPlayCount;
    ShowPlaysLeft();
}

void AudioStem::ShowPlaysLeft() {
    const int allowed = static_cast<int>(mListeningCircles.size());
    // After one play of three, the first circle is off and the other two stay on.
    for (int i = 0; i < allowed; ++i) mListeningCircles[i]->SetActive(i >= mPlayCount);
    // Reads "1/3" before the first play as well as after it, then "2/3".
    mCounter->SetText(std::to_string(std::max(mPlayCount, 1)) + "/" + std::to_string(allowed));
    if (mPlayCount == 0) mPlayButton->SetInteractable(true);
}

void AudioStem::OnFrame() {
    if (mExchange) mLoaderFill->SetFillAmount(mExchange->GetProgress());

    const bool isPlaying = mSource->IsPlaying();
    const float played = isPlaying ? mSource->GetPosition() / mSource->GetClip()->GetLength() : 0;
    mPosition->SetFillAmount(played);
    const bool isLastPlay = mPlayCount >= std::ssize(mListeningCircles);
    // On the last play the button goes off at three quarters, for a clip of 20 seconds at 15. The
    // test for silence catches a clip that ends between two frames.
    if (isLastPlay && (played >= 0.75f || !isPlaying)) mPlayButton->SetInteractable(false);
}
