/*
 * Splits the window after a recording in two: this base owns the replay, the buttons and the
 * views, and a derived class fills in sending and both ways of closing. The derived class steers
 * the views through the protected Show methods and reaches the recording through mGame.
 */
#pragma once

#include "reader/speech/FlashCardInfo.h"

class AudioSlider;
class Button;
class VoiceRecordingGame;

// What follows a recording: the child listens to it, and makes a new one or sends it. A derived class knows
// where to.
class VoiceRecordingInfo : public Component {
public:
    using Callback = Event<>;
    using ErrorType = FlashCardInfo::ErrorType;

    void Describe(Fields& fields) override;

    // Null is allowed: playing and sending then do nothing.
    void SetGame(VoiceRecordingGame* aGame);
    // Nothing in this class raises it; that is left to the derived Close.
    Callback EventClosed;  // after the recording was sent

protected:
    // An override has to call this one, or the buttons and the slider stay unconnected.
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { OnStopButtonClicked(); }

    // Called with the replay stopped and mGame set, so an override can use mGame at once.
    virtual void OnSendStarted() = 0;
    virtual void Close() = 0;
    virtual void OnErrorClosed() = 0;

    void ShowDefault() { ShowOnly(mRootDefault); }
    void ShowWorking() { ShowOnly(mRootWorking); }
    void ShowResult() { ShowOnly(mRootResult); }
    void ShowError(ErrorType aError);

    Ref<VoiceRecordingGame> mGame;

private:
    void ShowOnly(const Ref<SceneObject>& aView);
    void OnReRecordButtonClicked();
    void OnSendButtonClicked();

    void OnPlayButtonClicked() { PlayFrom(0); }
    void OnStopButtonClicked();
    void OnSliderPressed(float);
    void PlayFrom(float aTime);
    void ShowPosition(float aTime);
    void ChangeAudioState(bool isPlaying);
    float GetLength() const;

    Ref<Button> playRecordedSoundButton;
    Ref<Button> stopRecordedSoundButton;
    Ref<Button> reRecordSoundButton;
    Ref<Button> sendButton;
    Ref<Button> closeResultButton;
    Ref<Button> closeFailedButton;
    Ref<SceneObject> mRootDefault;
    Ref<SceneObject> mRootWorking;
    Ref<SceneObject> mRootResult;
    Ref<SceneObject> mRootFailed;
    Ref<Text> mTextFailedReason;
    Ref<Text> mAudioClipCurrentTime;
    Ref<Text> mAudioClipEndTime;
    Ref<AudioSlider> mAudioSlider;
    bool isAudioClipPlayed = false;
    // In seconds, and meaningful only while isAudioClipPlayed is true.
    float audioClipRemainingTime = 0;
};
