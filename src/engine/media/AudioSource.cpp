/*
 * Lets a scene object play a clip through the mixer. The source and the mixer share one `Voice`,
 * whose playhead holds position, speed and looping; the methods here change or ask it, mostly with
 * the mixer's present time. `Play` and `Resume` set the playhead first and then hand the voice to
 * the mixer. Only the clip and the volume are also kept here.
 */
#include "media/AudioSource.h"

#include <algorithm>

#include "media/Mixer.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(AudioSource);

AudioSource::AudioSource() : mVoice(std::make_shared<Voice>()) {}

// The mixer was given the same voice, so letting go of `mVoice` is not relied on to end the sound.
AudioSource::~AudioSource() { Stop(); }

void AudioSource::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Property("clip", &AudioSource::GetClip, &AudioSource::SetClip)
        .Property("volume", &AudioSource::GetVolume, &AudioSource::SetVolume)
        .Property("pitch", &AudioSource::GetPitch, &AudioSource::SetPitch)
        .Property("isLooping", &AudioSource::IsLooping, &AudioSource::SetLooping)
        .Value("isPlaying", &AudioSource::IsPlaying)
        .Value("position", &AudioSource::GetPosition)
        .Operation("Play", &AudioSource::Play)
        .Operation("PlayOnce", &AudioSource::PlayOnce)
        .Operation("Stop", &AudioSource::Stop)
        .Operation("Pause", &AudioSource::Pause)
        .Operation("Resume", &AudioSource::Resume)
        .Operation("SetPosition", &AudioSource::SetPosition)
        .Operation("SetVolume", &AudioSource::SetVolume);
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    mClip = std::move(clip);
    mVoice->SetClip(mClip);
}

void AudioSource::Play() {
    mVoice->WithPlayhead([](Playhead& playhead) { playhead.Play(Mixer::GetTime()); });
    Mixer::Add(mVoice);
}

// Uses a voice of its own, so what `mVoice` plays goes on. Volume and pitch are copied: later
// changes to this source, or its `Stop`, don't reach this sound.
void AudioSource::PlayOnce(const std::shared_ptr<AudioClip>& clip) {
    auto voice = std::make_shared<Voice>();
    voice->SetClip(clip);
    voice->SetVolume(mVolume);
    voice->WithPlayhead([&](Playhead& playhead) {
        // The speed is set before the start, so the sound has the right pitch from its first
        // frame.
        playhead.SetSpeed(GetPitch(), Mixer::GetTime());
        playhead.Play(Mixer::GetTime());
    });
    Mixer::Add(voice);
}

void AudioSource::Stop() { mVoice->WithPlayhead(&Playhead::Stop); }

void AudioSource::Pause() {
    mVoice->WithPlayhead([](Playhead& playhead) { playhead.Pause(Mixer::GetTime()); });
}

void AudioSource::Resume() {
    mVoice->WithPlayhead([](Playhead& playhead) { playhead.Resume(Mixer::GetTime()); });
    Mixer::Add(mVoice);
}

bool AudioSource::IsPlaying() const {
    return mVoice->WithPlayhead([](Playhead& playhead) { return playhead.IsPlaying(Mixer::GetTime()); });
}

float AudioSource::GetPosition() const {
    return static_cast<float>(
        mVoice->WithPlayhead([](Playhead& playhead) { return playhead.GetPosition(Mixer::GetTime()); }));
}

void AudioSource::SetPosition(float seconds) {
    mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetPosition(seconds, Mixer::GetTime()); });
}

bool AudioSource::IsLooping() const { return mVoice->WithPlayhead(&Playhead::IsLooping); }

void AudioSource::SetLooping(bool isLooping) {
    mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetLooping(isLooping, Mixer::GetTime()); });
}

void AudioSource::SetVolume(float volume) {
    // Tested before clamping, because `std::clamp` would let NaN through. NaN and infinities give
    // 1, while 1.7 gives 1 and -0.2 gives 0.
    mVolume = std::isfinite(volume) ? std::clamp(volume, 0.0f, 1.0f) : 1;
    mVoice->SetVolume(mVolume);
}

float AudioSource::GetPitch() const { return static_cast<float>(mVoice->WithPlayhead(&Playhead::GetSpeed)); }

void AudioSource::SetPitch(float pitch) {
    mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetSpeed(pitch, Mixer::GetTime()); });
}

// Ends only the sound of `mVoice`; those started by `PlayOnce` play on.
void AudioSource::OnDisable() { Stop(); }
