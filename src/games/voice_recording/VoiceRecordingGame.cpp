/*
 * Runs a recording as a small state machine: mVoiceStatus decides which buttons are active, and
 * mNextStep holds what is to follow once a button's hide animation has ended. A press on record
 * leads through StartRecording and OnRecordButtonHidden to the microphone; a press on stop, or the
 * time limit, leads through StopRecording and OnStopButtonHidden to EventRecordFinished. OnFrame
 * counts the time and notices a lost microphone. Load has to come before Play, as it finds the
 * layers.
 */
#include "games/voice_recording/VoiceRecordingGame.h"

#include <cstdio>

#include "base/Clock.h"
#include "base/Logging.h"
#include "base/TimeText.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/text/TextLayer.h"
#include "games/common/GameData.h"
#include "games/common/SpeechSettings.h"
#include "media/AudioSource.h"
#include "media/Microphone.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(VoiceRecordingGame);

namespace {

constexpr float noticeSeconds = 3;
constexpr int longestRecording = 1200;  // seconds that fit into the memory of a small tablet

void SetActive(const Ref<Layer>& aLayer, bool isActive) {
    if (aLayer) aLayer->SetActive(isActive);
}

// Inactive layers are skipped, so a layer must be activated before its show animation is asked
// for.
void PlayAnimation(const Ref<Layer>& aLayer, const std::string& aAnimation) {
    if (aLayer && aLayer->IsActive()) aLayer->PlayAnimation(aAnimation, 0, 1, false);
}

}  // namespace

void VoiceRecordingGame::Describe(Fields& fields) {
    VoiceGame::Describe(fields);
    fields("justBegun", mJustBegun).Value("voiceStatus", &VoiceRecordingGame::GetVoiceStatus);
}

// Loading

void VoiceRecordingGame::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    VoiceGame::Load(aPage, aData, aTypeId);
    auto data = ReadGameData<Data>(aData);
    // Without data the layers stay unset, and Play and Stop then leave the buttons alone.
    if (!data) return;
    mData = std::move(*data);
    // A time of 0 becomes 120 from a fresh Data; one of 5000 is cut to 1200 below.
    if (mData.recordingtime <= 0) mData.recordingtime = Data().recordingtime;
    mData.recordingtime = std::min(mData.recordingtime, longestRecording);
    mRecordButton = aPage->GetLayer(mData.recordbutton);
    mStopRecordButton = aPage->GetLayer(mData.stoprecordbutton);
    mRecordExtraLayer = aPage->GetLayer(mData.recordextralayer);
    mStopRecordExtraLayer = aPage->GetLayer(mData.stoprecordextralayer);
    mTimerLayer = aPage->GetLayer(mData.timerlayer);
    mNoMicrophoneLayer1 = aPage->GetLayer(mData.nomicrophonelayer1);
    mNoMicrophoneLayer2 = aPage->GetLayer(mData.nomicrophonelayer2);
    // Both buttons report to one handler, which picks out the awaited animation itself.
    for (const auto& button : {mRecordButton, mStopRecordButton}) {
        if (button) button->EventAnimationEnd.Add(this, &VoiceRecordingGame::OnAnimationEnd);
    }
    if (auto* text = dynamic_cast<TextLayer*>(aPage->GetLayer(mData.texttoreadlayer))) {
        text->EventTextChanged.Add(this, &VoiceRecordingGame::OnTextChanged);
    }
}

// Playing

void VoiceRecordingGame::Play() {
    VoiceGame::Play();
    if (!mRecordButton) return;
    // Ends a recording that still runs from an earlier Play, before the attempts are counted anew.
    DropRecording();
    numberOfAttempts = 0;
    ShowStart(CanUseVoice());
    // Removing first keeps one press from being handled twice when Play runs again without Stop.
    mRecordButton->EventPointerDown.Remove(this, &VoiceRecordingGame::StartRecording);
    mRecordButton->EventPointerDown.Add(this, &VoiceRecordingGame::StartRecording);
    if (!mStopRecordButton) return;
    mStopRecordButton->EventPointerDown.Remove(this, &VoiceRecordingGame::StopRecording);
    mStopRecordButton->EventPointerDown.Add(this, &VoiceRecordingGame::StopRecording);
}

// The record button, or in its place the notice that there is no microphone.
void VoiceRecordingGame::ShowStart(bool canRecord) {
    SetActive(mNoMicrophoneLayer1, !canRecord);
    SetActive(mNoMicrophoneLayer2, !canRecord);
    PlayAnimation(mNoMicrophoneLayer1, mData.nomicrophonelayer1showanimation);
    PlayAnimation(mNoMicrophoneLayer2, mData.nomicrophonelayer2showanimation);
    // Sets the status before the button's animation: with NoMicrophone the button is inactive by
    // then, and the animation is skipped.
    ChangeRecordingLayerState(canRecord ? VoiceStatus::Idle : VoiceStatus::NoMicrophone);
    PlayAnimation(mRecordButton, mData.recordbuttonshowanimation);
    ShowTimer(false);
}

// Tells no result: only who has taken the recording does.
void VoiceRecordingGame::Stop() {
    // Comes first, since it also clears a waiting step, which would otherwise go on after the page
    // has stopped.
    DropRecording();
    StopReplay();
    mIsPaused = false;
    if (!mRecordButton) return;
    ShowTimer(true);
    // Only the button that is active at this point plays its animation; the status set below
    // activates both.
    PlayAnimation(mRecordButton, mData.recordbuttonhideanimation);
    PlayAnimation(mStopRecordButton, mData.stoprecordbuttonhideanimation);
    ChangeRecordingLayerState(VoiceStatus::PageStopped);
    mRecordButton->EventPointerDown.Remove(this, &VoiceRecordingGame::StartRecording);
    if (mStopRecordButton)
        mStopRecordButton->EventPointerDown.Remove(this, &VoiceRecordingGame::StopRecording);
}

void VoiceRecordingGame::GameOver(bool aVictory) {
    if (mIsGameOver) return;
    mIsPlaying = false;
    mIsGameOver = mIsFinished = true;
    mVictory = aVictory;
    SendStats();
    // The status stays the same, but with mIsGameOver set, Idle no longer shows the record button.
    ChangeRecordingLayerState(mVoiceStatus);
}

std::shared_ptr<GamePlayResult> VoiceRecordingGame::GetGamePlayResult() const {
    auto result = std::make_shared<VoiceRecordingResult>(*Game::GetGamePlayResult());
    result->mGameTypeId = "audio";
    result->mNumberOfAttempts = numberOfAttempts;
    result->mVoiceLength = GetVoiceLength();
    result->audio = mediaPath;
    return result;
}

// Idle and Evaluating show the record button and its extra layer, Recording the stop button and
// its own, PageStopped all four, NoMicrophone none. mJustBegun is active only while recording.
void VoiceRecordingGame::ChangeRecordingLayerState(VoiceStatus aState) {
    mVoiceStatus = aState;
    const bool isStopped = aState == VoiceStatus::PageStopped;
    // No result would tell of a recording after the one that was sent.
    const bool isReady = !mIsGameOver && (aState == VoiceStatus::Idle || aState == VoiceStatus::Evaluating);
    SetActive(mRecordButton, isReady || isStopped);
    SetActive(mRecordExtraLayer, isReady || isStopped);
    SetActive(mStopRecordButton, aState == VoiceStatus::Recording || isStopped);
    SetActive(mStopRecordExtraLayer, aState == VoiceStatus::Recording || isStopped);
    mJustBegun->SetActive(aState == VoiceStatus::Recording);
}

void VoiceRecordingGame::OnConnectionTested() { LogInfo(SpeechSettings::Get().testAddress); }

// Recording. While a button leaves, touches on both are ignored.

void VoiceRecordingGame::StartRecording(Layer*) {
    // A waiting step means that a button is still leaving. IsIdle also refuses once the game is
    // over.
    if (mNextStep || !IsIdle() || IsPaused() || !CanUseVoice() || !Book::Instance->MayRecord()) return;
    StopReplay();
    // The status stays Idle during the animation; the microphone starts only after it.
    PlayThen(mRecordButton, mData.recordbuttonhideanimation, &VoiceRecordingGame::OnRecordButtonHidden);
}

void VoiceRecordingGame::OnRecordButtonHidden() {
    ChangeRecordingLayerState(VoiceStatus::Recording);
    PlayAnimation(mStopRecordButton, mData.stoprecordbuttonshowanimation);
    // Counted here and not at the press, so a start that is called off during the animation is no
    // attempt.
    ++numberOfAttempts;
    StartMicrophone(static_cast<float>(mData.recordingtime));
    ShowTimer(true);
}

void VoiceRecordingGame::OnFrame() {
    VoiceGame::OnFrame();
    mNoticeTime = std::max(0.0f, mNoticeTime - Clock::GetDelta());
    // After a lost microphone the notice stays at least noticeSeconds. When Play itself found
    // none, mNoticeTime isn't set, and the record button returns as soon as voice can be used.
    if (mVoiceStatus == VoiceStatus::NoMicrophone && CanUseVoice() && mNoticeTime == 0) ShowStart(true);
    if (mVoiceStatus != VoiceStatus::Recording) return;
    // Also catches a microphone that failed to start, as the status is already Recording then.
    if (!Microphone::IsRecording()) return LoseMicrophone();
    if (mNextStep && IsPaused()) return FinishStep();  // the stop button can't leave while the page stands
    mVoiceLength += Clock::GetDelta();
    ShowTimer(true);
    // Takes the same way as a press. While the stop button leaves, this is reached again in later
    // frames, but the check of mNextStep in StopRecording ignores it.
    if (mVoiceLength > static_cast<float>(mData.recordingtime)) StopRecording(nullptr);
}

void VoiceRecordingGame::StopRecording(Layer*) {
    if (mNextStep || mVoiceStatus != VoiceStatus::Recording) return;
    if (!Microphone::IsRecording()) return LoseMicrophone();
    PlayThen(mStopRecordButton, mData.stoprecordbuttonhideanimation, &VoiceRecordingGame::OnStopButtonHidden);
}

void VoiceRecordingGame::OnStopButtonHidden() {
    // The status is still Recording here, so DropRecording does its full work and brings the
    // record button back.
    if (!KeepRecording(static_cast<float>(mData.recordingtime))) return DropRecording();
    ShowTimer(false);
    ChangeRecordingLayerState(VoiceStatus::Idle);
    PlayAnimation(mRecordButton, mData.recordbuttonshowanimation);
    // Fired last, so that listeners find the game idle again and the timer hidden.
    EventRecordFinished();
}

// It was unplugged, or can't be opened. Once the notice was seen and there is one, the child may try again.
void VoiceRecordingGame::LoseMicrophone() {
    // A stop step still waiting would otherwise try to keep a recording that has broken off.
    mNextStep = nullptr;
    ShowStart(false);
    mNoticeTime = noticeSeconds;
}

void VoiceRecordingGame::DropRecording() {
    // Done in any status, as a step can also wait while the game is still Idle.
    mNextStep = nullptr;
    if (mVoiceStatus != VoiceStatus::Recording) return;
    Microphone::Stop();
    ShowTimer(false);
    ChangeRecordingLayerState(VoiceStatus::Idle);
    PlayAnimation(mRecordButton, mData.recordbuttonshowanimation);
}

void VoiceRecordingGame::PlayThen(const Ref<Layer>& aLayer, const std::string& aAnimation, Step aStep) {
    // No end would be reported for an animation that can't play, so the step runs right away.
    if (!aLayer || !aLayer->IsActive() || !aLayer->HasAnimation(aAnimation)) return (this->*aStep)();
    aLayer->PlayAnimation(aAnimation, 0, 1, false);
    // From here until FinishStep this also serves as the sign that both buttons ignore touches.
    mNextStep = aStep;
    mAnimatedLayer = aLayer;
    mAwaitedAnimation = aAnimation;
}

void VoiceRecordingGame::OnAnimationEnd(Layer* aLayer, std::string aGuid) {
    // A button has a show animation too; comparing the guid keeps its end from setting off the
    // step.
    if (mNextStep && mAnimatedLayer == aLayer && aGuid == mAwaitedAnimation) FinishStep();
}

// Needs a waiting step. It is cleared before it runs, so the step finds the buttons free again and
// may set a new one.
void VoiceRecordingGame::FinishStep() { (this->*std::exchange(mNextStep, nullptr))(); }

// Time and replay

void VoiceRecordingGame::ShowTimer(bool isShown) {
    if (!mTimerLayer) return;
    if (mTimerLayer->IsActive() != isShown) mTimerLayer->SetActive(isShown);
    // Counts down: with 120 seconds allowed and 55 recorded, 65 are left, shown as "1:05".
    const std::string time = FormatTimeToString(static_cast<float>(mData.recordingtime) - mVoiceLength);
    // OnFrame comes here in each frame of a recording, but the text changes only about once a
    // second.
    if (isShown && mTimerLayer->GetText() != time) mTimerLayer->SetText(time);
}

std::string VoiceRecordingGame::FormatTimeToString(float aTime) { return ToMinutesAndSeconds(aTime); }

void VoiceRecordingGame::PlayRecordedAudio(float aDelay) {
    if (!mAudioSource || !mAudioSource->GetClip()) return;
    if (mPage) mPage->StopPassingSounds();
    mAudioSource->Stop();
    mAudioSource->SetPosition(aDelay);
    mAudioSource->Play();
}

void VoiceRecordingGame::StopReplay() {
    if (mAudioSource) mAudioSource->Stop();
}
