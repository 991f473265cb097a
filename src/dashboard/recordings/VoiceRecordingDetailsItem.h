#pragma once

#include "scene/Component.h"

class AudioClip;
class AudioSlider;
class AudioSource;
class Button;
class StringPresenter;
class Text;

// Plays the recording of one row. The list hands its items from row to row, and so from child to child.
class VoiceRecordingDetailsItem : public Component {
public:
    void Describe(Fields& f) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void LoadClip();
    void SetClip(std::shared_ptr<AudioClip> clip);
    void PlayFrom(float seconds);
    void Stop();
    void OnSliderPressed();
    void OnSliderReleased(float seconds);
    void ShowPosition(float seconds);
    void ChangeAudioState(bool isPlaying);

    static inline Ref<VoiceRecordingDetailsItem> lastPlayed;

    Ref<Button> playRecordedSoundButton, stopRecordedSoundButton;
    Ref<Text> mAudioClipCurrentTime, mAudioClipEndTime;
    Ref<AudioSlider> mAudioSlider;
    Ref<StringPresenter> recordingUrl;
    Ref<AudioSource> audioSource;
    Ref<SceneObject> error;

    std::string previousUrl;                // of the clip that is loaded
    std::unique_ptr<Subscriber> mDownload;  // ends the download when it goes
    bool isAudioClipPlayed = false;
    bool isInterrupted = false;  // by the finger on the slider
};
