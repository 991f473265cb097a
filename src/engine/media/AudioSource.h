#pragma once

#include "media/AudioClip.h"
#include "scene/Component.h"

// Plays one sound. Its position is exact to 20 ms at any moment, and runs on without a sound device.
class AudioSource : public Component {
public:
    void Describe(Fields& fields) override;

    const std::shared_ptr<AudioClip>& GetClip() const { return mClip; }
    void SetClip(std::shared_ptr<AudioClip> clip);

    void Play();  // from the start, or from the position set while stopped
    void PlayOnce(const std::shared_ptr<AudioClip>& clip);  // over what plays
    void Stop();
    void Pause();
    void Resume();  // only what was paused
    bool IsPlaying() const;  // false while paused

    float GetPosition() const;  // seconds
    void SetPosition(float seconds);  // on an ended clip this stays silent
    bool IsLooping() const;
    void SetLooping(bool isLooping);
    float GetVolume() const;
    void SetVolume(float volume);
    float GetPitch() const;
    void SetPitch(float pitch);

private:
    std::shared_ptr<AudioClip> mClip;
};
