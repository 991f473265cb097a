/*
 * Plays one sound through an AudioSource and keeps its settings in the shared Xml::AudioEffect
 * record. Load applies the record and asks the ResourceHandler for the clip; the answer arrives in
 * SetAudioClip, which raises EventLoaded. Until there is a clip, playing, stopping and seeking do
 * nothing. OnFrame watches the source to report the end of a sound.
 */
#include "book_runtime/player/AudioEffect.h"

#include "book_runtime/player/ResourceHandler.h"
#include "media/AudioSource.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AudioEffect);

namespace {

// A sound this close to the clock is left alone, so that following the clock doesn't disturb it.
constexpr float mostDrift = 0.1f;

}  // namespace

void AudioEffect::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("guid", &AudioEffect::GetGuid)
        .Value("hasClip", &AudioEffect::HasClip)
        .Value("isPlaying", &AudioEffect::IsPlaying)
        .Value("length", &AudioEffect::GetLength)
        .Value("isMuted", &AudioEffect::IsMuted)
        .Operation("Play", &AudioEffect::Play)
        .Operation("Stop", &AudioEffect::Stop);
}

void AudioEffect::OnCreate() { mAudioSource = GetObject().Get<AudioSource>(); }
void AudioEffect::OnDestroy() { Reset(); }

void AudioEffect::Load(std::shared_ptr<Xml::AudioEffect> aData) {
    // Clears the old clip and the muting first, so the new volume can go straight to the source.
    Reset();
    mData = std::move(aData);
    mAudioSource->SetLooping(mData->loop);
    mAudioSource->SetVolume(mData->volume);
    mAudioSource->SetPitch(mData->pitch);
    LoadAudio(mData->resource);
}

void AudioEffect::LoadAudio(const std::string& aResource) {
    if (mAudioSource->IsPlaying()) mAudioSource->Stop();
    // Needs the data from Load, and writes into that record, so whoever else holds it sees the new
    // resource too.
    mData->resource = aResource;
    if (ResourceHandler::Instance && ResourceHandler::Instance->Exists(aResource)) {
        mIsLoading = true;
        mIsLoaded = false;
        const auto answer = [this](const std::string& guid, std::shared_ptr<AudioClip> clip) {
            OnClipLoaded(guid, std::move(clip));
        };
        ResourceHandler::Instance->LoadAudio(*this, aResource, answer, true);
    } else {
        // Cleared here because SetAudioClip leaves the source alone when it is given null.
        mAudioSource->SetClip(nullptr);
        SetAudioClip(nullptr);
    }
}

void AudioEffect::OnClipLoaded(const std::string&, std::shared_ptr<AudioClip> aClip) {
    SetAudioClip(std::move(aClip));
}

void AudioEffect::SetAudioClip(std::shared_ptr<AudioClip> aClip) {
    // A null clip still counts as loaded and raises the event, so that whoever waits for this
    // sound isn't kept waiting by a missing one.
    if (aClip) mAudioSource->SetClip(std::move(aClip));
    mIsLoading = false;
    mIsLoaded = true;
    EventLoaded();
}

void AudioEffect::Reset() {
    mData = nullptr;
    mIsLoading = mIsLoaded = mIsMuted = false;
    if (mAudioSource) mAudioSource->SetClip(nullptr);
}

bool AudioEffect::HasClip() const { return mAudioSource && mAudioSource->GetClip(); }
bool AudioEffect::IsPlaying() const { return mAudioSource && mAudioSource->IsPlaying(); }
float AudioEffect::GetLength() const { return HasClip() ? mAudioSource->GetClip()->GetLength() : 1; }

void AudioEffect::Play() {
    // A sound that may not be interrupted plays on when asked to play again; others start over
    // from 0.
    if (!HasClip() || (mData && !mData->interruptable && IsPlaying())) return;
    mAudioSource->Stop();
    mAudioSource->SetPosition(0);
    mAudioSource->Play();
    mIsPlaying = true;
    EventPlay();
}

void AudioEffect::Stop() {
    if (!HasClip()) return;
    mAudioSource->Stop();
    EventStop();
}

void AudioEffect::Pause() {
    if (HasClip()) mAudioSource->Pause();
}

void AudioEffect::Resume() {
    if (HasClip()) mAudioSource->Resume();
}

void AudioEffect::SetTime(float aTime) {
    if (!HasClip()) return;
    // With a clip of 4 s, 5 becomes 4. A sound at 2.05 asked for 2 is left alone, one at 2.5 is
    // moved.
    const float time = std::clamp(aTime, 0.0f, GetLength());
    if (std::abs(mAudioSource->GetPosition() - time) > mostDrift) mAudioSource->SetPosition(time);
}

void AudioEffect::OnFrame() {
    // mIsPlaying remembers that Play was called, while the source tells what is heard now. When
    // they differ the sound is over.
    if (!mIsPlaying || IsPlaying()) return;
    // Cleared before the event, so that a listener may call Play again and have the flag stay set.
    mIsPlaying = false;
    EventStop();
}

bool AudioEffect::IsLooping() const { return mData && mData->loop; }
float AudioEffect::GetVolume() const { return mData ? mData->volume : 1; }
float AudioEffect::GetPitch() const { return mData ? mData->pitch : 1; }

void AudioEffect::SetLooping(bool aIsLooping) {
    if (mData) mData->loop = aIsLooping;
    mAudioSource->SetLooping(aIsLooping);
}

void AudioEffect::SetVolume(float aVolume) {
    if (mData) mData->volume = aVolume;
    // While muted the volume goes into the record alone, and SetMuted applies it once the sound is
    // heard again.
    if (!mIsMuted) mAudioSource->SetVolume(aVolume);
}

void AudioEffect::SetPitch(float aPitch) {
    if (mData) mData->pitch = aPitch;
    mAudioSource->SetPitch(aPitch);
}

void AudioEffect::SetMuted(bool aIsMuted) {
    mIsMuted = aIsMuted;
    // Without a record GetVolume answers 1, so that is the volume after muting ends.
    mAudioSource->SetVolume(aIsMuted ? 0 : GetVolume());
}
