#pragma once

#include <cstdint>
#include <optional>

#include "book_runtime/game_base/Game.h"

class AudioClip;
class AudioSource;

// Base of the games that record the child's voice. Every few seconds, while nothing is recorded, they test
// whether there is a connection to send it over. A recording goes on through a pause.
class VoiceGame : public Game {
public:
    void Describe(Fields& fields) override;
    void Leave() override { Stop(); }

    bool CanUseVoice() const;
    bool IsConnected() const { return mIsConnected.value_or(false); }
    bool IsConnectionMissing() const { return !mIsConnected.value_or(true); }  // once that was tested

    float GetVoiceLength() const { return mVoiceLength; }  // seconds of the present or last recording
    const std::vector<std::uint8_t>& GetRecordedAudio() const { return mRecordedAudio; }  // as WAV

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDestroy() override;

    virtual bool IsIdle() const = 0;  // nothing is recorded or sent
    virtual void OnConnectionTested() {}

    void StartMicrophone(float aMaxSeconds);
    // Ends the recording and keeps its first `mVoiceLength` seconds, `aMaxSeconds` at most. False when
    // nothing was heard.
    bool KeepRecording(float aMaxSeconds);
    // The seconds from start to stop, as far as the clip has them.
    static std::shared_ptr<AudioClip> CropAudioClip(const AudioClip& aClip, float aStart, float aStop);

    Ref<AudioSource> mAudioSource;
    float mVoiceLength = 0;

private:
    void TestConnection();

    std::vector<std::uint8_t> mRecordedAudio;
    std::optional<bool> mIsConnected;  // none before the first test
    bool mIsTesting = false;
    float mTestTime = 10;
    float mTestTimer = 0;
};
