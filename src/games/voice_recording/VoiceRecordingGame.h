#pragma once

#include "games/common/VoiceGame.h"
#include "games/voice_recording/VoiceRecordingData.h"

class Layer;

// The child reads a text aloud and records it. Who takes the recording, and stores it somewhere, ends the
// game.
class VoiceRecordingGame : public VoiceGame {
public:
    using Data = VoiceRecordingData;
    enum class VoiceStatus { Idle, Recording, Evaluating, PageStopped, NoMicrophone };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Play() override;
    void Stop() override;
    void GameOver(bool aVictory) override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    VoiceStatus GetVoiceStatus() const { return mVoiceStatus; }
    static std::string FormatTimeToString(float aTime);  // "2:05"
    void PlayRecordedAudio(float aDelay);                // from that second on
    void StopReplay();
    Callback EventRecordFinished;
    static inline Callback EventTextToReadEdited;
    std::string mediaPath;  // where the recording was stored

protected:
    void OnFrame() override;
    bool IsIdle() const override { return mVoiceStatus == VoiceStatus::Idle && !mIsGameOver; }
    void OnConnectionTested() override;
    void DropRecording();

private:
    using Step = void (VoiceRecordingGame::*)();

    void OnTextChanged() { EventTextToReadEdited(); }
    void ChangeRecordingLayerState(VoiceStatus aState);
    void ShowStart(bool canRecord);
    void ShowTimer(bool isShown);
    void StartRecording(Layer*);
    void StopRecording(Layer*);
    void OnRecordButtonHidden();
    void OnStopButtonHidden();
    void LoseMicrophone();
    // Goes on with the step when the animation is over, at once if there is none.
    void PlayThen(const Ref<Layer>& aLayer, const std::string& aAnimation, Step aStep);
    void FinishStep();
    void OnAnimationEnd(Layer* aLayer, std::string aGuid);

    Data mData;
    Ref<Layer> mRecordButton;
    Ref<Layer> mStopRecordButton;
    Ref<Layer> mRecordExtraLayer;
    Ref<Layer> mStopRecordExtraLayer;
    Ref<Layer> mTimerLayer;
    Ref<SceneObject> mJustBegun;  // covers the page for a moment
    Ref<Layer> mNoMicrophoneLayer1;
    Ref<Layer> mNoMicrophoneLayer2;
    VoiceStatus mVoiceStatus = VoiceStatus::Idle;
    float mNoticeTime = 0;  // for which it stays to be seen that there is no microphone
    int numberOfAttempts = 0;

    Step mNextStep = nullptr;  // waits for this animation
    Ref<Layer> mAnimatedLayer;
    std::string mAwaitedAnimation;
};

template <>
struct EnumNames<VoiceRecordingGame::VoiceStatus> {
    static constexpr std::array names{"Idle", "Recording", "Evaluating", "PageStopped", "NoMicrophone"};
};
