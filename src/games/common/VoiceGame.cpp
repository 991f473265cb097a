/*
 * Gives games that listen to the child a connection test and a recording. While the voice can be
 * used, OnEnable and OnFrame start tests, one at a time and with mTestTime between them.
 * StartMicrophone puts the running clip into the audio source; KeepRecording stops it, cuts it to
 * the spoken length and keeps it both as a clip and as WAV data. mVoiceLength starts at 0 and must
 * hold that length before KeepRecording is called.
 */
#include "games/common/VoiceGame.h"

#include "base/Clock.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/MicrophoneUtils.h"
#include "book_runtime/player/Page.h"
#include "games/common/SpeechSettings.h"
#include "media/AudioSource.h"
#include "media/Microphone.h"
#include "net/HttpClient.h"
#include "scene/SceneObject.h"

namespace {

constexpr int sampleRate = 16000;
constexpr float testTimeLimit = 30;
// A recording is ended by the game's frames, a little late, and must not be full before.
constexpr float spareSeconds = 5;

}  // namespace

void VoiceGame::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("secondsBetweenTests", mTestTime);
    fields.Value("canUseVoice", &VoiceGame::CanUseVoice)
        .Value("isConnected", &VoiceGame::IsConnected)
        .Value("voiceLength", &VoiceGame::GetVoiceLength);
}

void VoiceGame::OnCreate() { mAudioSource = GetObject().Get<AudioSource>(); }

void VoiceGame::OnDestroy() {
    if (IsPlaying()) Stop();
}

bool VoiceGame::CanUseVoice() const {
    const bool isOff = Book::Instance && Book::Instance->IsVoiceOff();
    return !isOff && MicrophoneUtils::isMicrophoneEnabledAndUsable && Microphone::HasDevice();
}

// Connection

void VoiceGame::OnEnable() {
    // Tests at once, without regard to the timer, unless an answer is still awaited.
    if (CanUseVoice() && !mIsTesting) TestConnection();
}

void VoiceGame::OnFrame() {
    Game::OnFrame();
    if (!CanUseVoice() || mIsTesting) return;
    // The timer stands during a test. It may run below zero while the game is busy, and the test
    // then starts in the first idle frame.
    mTestTimer -= Clock::GetDelta();
    if (mTestTimer <= 0 && IsIdle()) TestConnection();
}

void VoiceGame::TestConnection() {
    // Shared by both ways out. The state is complete before OnConnectionTested runs, so that it
    // sees the new result and could start another test.
    const auto finish = [this](bool isConnected) {
        mIsTesting = false;
        mTestTimer = mTestTime;
        mIsConnected = isConnected;
        OnConnectionTested();
    };
    const std::string& address = SpeechSettings::Get().testAddress;
    // Without an address the game counts as not connected, and no request is sent.
    if (address.empty()) return finish(false);
    // Set before sending: if the answer came during the call, finish would clear the flag first
    // and it would then stay set.
    mIsTesting = true;
    HttpClient::Send(*this, {.address = address, .timeLimit = testTimeLimit},
                     [finish](const HttpAnswer& answer) { finish(answer.IsSuccess()); });
}

// Recording

void VoiceGame::StartMicrophone(float aMaxSeconds) {
    mVoiceLength = 0;
    if (mPage) mPage->StopPassingSounds();  // the microphone would hear them, too
    // For at most 10 seconds the clip holds 15, which is 240000 frames at this rate.
    auto clip = Microphone::Start(MicrophoneUtils::GetActiveMicrophone(), aMaxSeconds + spareSeconds,
                                  sampleRate, false);
    if (mAudioSource) mAudioSource->SetClip(std::move(clip));
}

bool VoiceGame::KeepRecording(float aMaxSeconds) {
    Microphone::Stop();
    if (!mAudioSource || !mAudioSource->GetClip()) return false;
    // The spare time is cut off again: 12 seconds recorded with a limit of 10 leave 10.
    auto clip = CropAudioClip(*mAudioSource->GetClip(), 0, std::min(mVoiceLength, aMaxSeconds));
    // A length of 0 gives an empty clip, which is no recording.
    if (clip->GetFrameCount() == 0) return false;
    // Must come before the clip is moved into the audio source, as the pointer is empty after
    // that.
    mRecordedAudio = clip->ToWav();
    mAudioSource->SetClip(std::move(clip));
    return true;
}

std::shared_ptr<AudioClip> VoiceGame::CropAudioClip(const AudioClip& aClip, float aStart, float aStop) {
    const auto samples = aClip.GetSamples();
    const auto find = [&](float seconds) {
        // At a rate of 16000, 1.5 seconds is index 24000. Frame and sample index are the same only
        // for a clip with one channel. Times outside the clip are clamped to its ends.
        const auto frame = static_cast<std::int64_t>(seconds * static_cast<float>(aClip.GetRate()));
        return samples.begin() + std::clamp<std::int64_t>(frame, 0, std::ssize(samples));
    };
    const auto start = find(aStart);
    // A stop before the start gives an empty clip instead of an invalid range.
    auto cropped =
        std::make_shared<AudioClip>(1, aClip.GetRate(), std::vector(start, std::max(start, find(aStop))));
    cropped->name = aClip.name + "_cropped";
    return cropped;
}
