#pragma once

#include "media/AudioClip.h"
#include "scene/Component.h"

class Voice;

// Plays one sound. Its position is exact to 20 ms at any moment, and runs on without a sound device.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;
    void Describe(Fields& fields) override;

    const std::shared_ptr<AudioClip>& GetClip() const { return mClip; }
    void SetClip(std::shared_ptr<AudioClip> clip);  // stops

    void Play();  // from the start, or from the position set since it stopped
    // Over what plays, at the present volume and pitch; sounds to its end whatever becomes of this source.
    void PlayOnce(const std::shared_ptr<AudioClip>& clip);
    void Stop();  // also when the object is no longer active
    void Pause();
    void Resume();           // only what was paused
    bool IsPlaying() const;  // false while paused

    float GetPosition() const;        // seconds; rests at the end of a clip that ended
    void SetPosition(float seconds);  // starts nothing
    bool IsLooping() const;
    void SetLooping(bool isLooping);
    float GetVolume() const { return mVolume; }
    void SetVolume(float volume);  // 0 to 1
    float GetPitch() const;
    void SetPitch(float pitch);  // 1 as recorded, 2 an octave higher and twice as fast

protected:
    void OnDisable() override;

private:
    std::shared_ptr<AudioClip> mClip;
    std::shared_ptr<Voice> mVoice;
    float mVolume = 1;
};
