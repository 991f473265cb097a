#pragma once

#include <memory>
#include <string>

#include "book_runtime/document/AudioEffectRecord.h"
#include "media/AudioClip.h"
#include "scene/Component.h"

class AudioSource;

// One sound of a page: its narration, an effect that actions and timelines play, or a sound of a game.
class AudioEffect : public Component {
public:
    using Callback = Event<>;

    void Describe(Fields& fields) override;

    virtual void Load(std::shared_ptr<Xml::AudioEffect> aData);
    virtual void LoadAudio(const std::string& aResource);
    virtual void SetAudioClip(std::shared_ptr<AudioClip> aClip);
    virtual void Reset();
    virtual bool IsLoading() const { return mIsLoading; }
    virtual bool IsLoaded() const { return mIsLoaded; }
    virtual bool HasClip() const;
    Callback EventLoaded;

    const std::shared_ptr<Xml::AudioEffect>& GetData() const { return mData; }
    std::string GetGuid() const { return mData ? mData->guid : ""; }

    virtual void Play();  // from the beginning
    virtual void Stop();
    virtual void Pause();
    virtual void Resume();              // only what was paused
    virtual void SetTime(float aTime);  // moves the sound only when it is more than 0.1 s off
    virtual bool IsPlaying() const;     // false while paused
    bool IsPassing() const { return IsPlaying() && !IsLooping(); }  // is heard, and comes to an end
    virtual float GetLength() const;                                // 1 without a clip
    Callback EventPlay;
    Callback EventStop;

    virtual bool IsLooping() const;
    virtual void SetLooping(bool aIsLooping);
    virtual float GetVolume() const;
    virtual void SetVolume(float aVolume);
    virtual float GetPitch() const;
    virtual void SetPitch(float aPitch);
    virtual bool IsMuted() const { return mIsMuted; }
    virtual void SetMuted(bool aIsMuted);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    virtual void OnClipLoaded(const std::string& aGuid, std::shared_ptr<AudioClip> aClip);

private:
    std::shared_ptr<Xml::AudioEffect> mData;
    Ref<AudioSource> mAudioSource;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    bool mIsMuted = false;
    bool mIsPlaying = false;
};
