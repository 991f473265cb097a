/*
 * Replays a recording under the control of two buttons and a slider, and switches between four
 * exclusive views. The position isn't asked from the audio source: OnFrame counts the remaining
 * time down, and the position is the clip's length minus that. isAudioClipPlayed gates the
 * countdown, so whatever halts the sound clears it too. The game must be set before the window is
 * enabled, because the end time and the slider's limits are read then.
 */
#include "reader/speech/VoiceRecordingInfo.h"

#include "base/Clock.h"
#include "games/voice_recording/VoiceRecordingGame.h"
#include "media/AudioSource.h"
#include "reader/parts/Parts.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui_kit/widgets/AudioSlider.h"

void VoiceRecordingInfo::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("play", playRecordedSoundButton)("stop", stopRecordedSoundButton);
    fields("reRecord", reRecordSoundButton)("send", sendButton);
    fields("closeResult", closeResultButton)("closeFailed", closeFailedButton);
    fields("rootDefault", mRootDefault)("rootWorking", mRootWorking);
    fields("rootResult", mRootResult)("rootFailed", mRootFailed)("textFailedReason", mTextFailedReason);
    fields("currentTime", mAudioClipCurrentTime)("endTime", mAudioClipEndTime)("slider", mAudioSlider);
}

void VoiceRecordingInfo::OnCreate() {
    playRecordedSoundButton->onClick.Add(this, &VoiceRecordingInfo::OnPlayButtonClicked);
    stopRecordedSoundButton->onClick.Add(this, &VoiceRecordingInfo::OnStopButtonClicked);
    reRecordSoundButton->onClick.Add(this, &VoiceRecordingInfo::OnReRecordButtonClicked);
    sendButton->onClick.Add(this, &VoiceRecordingInfo::OnSendButtonClicked);
    closeResultButton->onClick.Add(this, &VoiceRecordingInfo::Close);
    closeFailedButton->onClick.Add(this, &VoiceRecordingInfo::OnErrorClosed);
    mAudioSlider->EventPointerDown.Add(this, &VoiceRecordingInfo::OnSliderPressed);
    mAudioSlider->EventPointerUp.Add(this, &VoiceRecordingInfo::PlayFrom);
}

void VoiceRecordingInfo::SetGame(VoiceRecordingGame* aGame) {
    // The old game's replay has to end here: once mGame is replaced, the stop button reaches only
    // the new one.
    if (mGame) mGame->StopReplay();
    mGame = aGame;
}

void VoiceRecordingInfo::OnEnable() {
    mAudioClipEndTime->SetText(VoiceRecordingGame::FormatTimeToString(GetLength()));
    mAudioSlider->SetLimits(0, GetLength());
    OnStopButtonClicked();
    ShowDefault();
}

// The views

void VoiceRecordingInfo::ShowOnly(const Ref<SceneObject>& aView) {
    for (const auto& view : {mRootDefault, mRootWorking, mRootResult, mRootFailed})
        Parts::Show(view, view == aView);
}

void VoiceRecordingInfo::ShowError(ErrorType aError) {
    mTextFailedReason->SetText(FlashCardInfo::GetErrorText(aError));
    ShowOnly(mRootFailed);
}

// Only switches the window off; OnDisable then stops a replay that is still running.
void VoiceRecordingInfo::OnReRecordButtonClicked() { GetObject().SetActive(false); }

void VoiceRecordingInfo::OnSendButtonClicked() {
    OnStopButtonClicked();
    if (mGame) OnSendStarted();
}

// Listening

void VoiceRecordingInfo::PlayFrom(float aTime) {
    if (!mGame) return;
    // In a clip of 10 s, letting the slider go at 4 leaves 6 s to play. At 10 nothing is left, so
    // no sound is started and the play button comes back.
    audioClipRemainingTime = GetLength() - aTime;
    isAudioClipPlayed = audioClipRemainingTime > 0;
    if (isAudioClipPlayed) mGame->PlayRecordedAudio(aTime);
    ShowPosition(aTime);
    ChangeAudioState(isAudioClipPlayed);
}

void VoiceRecordingInfo::OnStopButtonClicked() {
    isAudioClipPlayed = false;
    if (mGame) mGame->StopReplay();
    ShowPosition(0);
    ChangeAudioState(false);
}

// Clearing the flag keeps OnFrame from moving the slider under the finger. The stop button stays
// up while it is held, and PlayFrom takes over at the release.
void VoiceRecordingInfo::OnSliderPressed(float) {
    isAudioClipPlayed = false;
    if (mGame) mGame->StopReplay();
    ChangeAudioState(true);
}

void VoiceRecordingInfo::OnFrame() {
    if (!isAudioClipPlayed || !mGame) return;
    audioClipRemainingTime -= Clock::GetDelta();
    // Running out counts as a stop, so the position jumps back to 0 and doesn't rest at the end.
    if (audioClipRemainingTime <= 0) return OnStopButtonClicked();
    ShowPosition(GetLength() - audioClipRemainingTime);
}

void VoiceRecordingInfo::ShowPosition(float aTime) {
    if (mAudioSlider) mAudioSlider->SetValueSilently(aTime);
    if (mAudioClipCurrentTime) mAudioClipCurrentTime->SetText(VoiceRecordingGame::FormatTimeToString(aTime));
}

void VoiceRecordingInfo::ChangeAudioState(bool isPlaying) {
    Parts::Show(playRecordedSoundButton, !isPlaying);
    Parts::Show(stopRecordedSoundButton, isPlaying);
}

// Without a game, an audio source or a clip the length is 0, and then PlayFrom(0) starts nothing.
float VoiceRecordingInfo::GetLength() const {
    const auto* source = mGame ? mGame->GetObject().Get<AudioSource>() : nullptr;
    return source && source->GetClip() ? source->GetClip()->GetLength() : 0;
}
