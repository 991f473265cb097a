/*
 * Downloads a row's recording and plays it with a slider for the position. Enabling the item stops
 * playback and loads the clip if the address has changed. SetClip then opens or locks the
 * controls, and from there the buttons, the slider and OnFrame move it between playing and
 * stopped. The static lastPlayed is shared by all items, so that starting one stops the one
 * before.
 */
#include "dashboard/recordings/VoiceRecordingDetailsItem.h"

#include "base/TimeText.h"
#include "media/AudioClip.h"
#include "media/AudioSource.h"
#include "media/SoundDownload.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui_kit/widgets/AudioSlider.h"

REGISTER_COMPONENT(VoiceRecordingDetailsItem);

void VoiceRecordingDetailsItem::Describe(Fields& f) {
    Component::Describe(f);
    f("playRecordedSoundButton", playRecordedSoundButton)("stopRecordedSoundButton", stopRecordedSoundButton);
    f("audioClipCurrentTime", mAudioClipCurrentTime)("audioClipEndTime", mAudioClipEndTime);
    f("audioSlider", mAudioSlider)("recordingUrl", recordingUrl)("audioSource", audioSource)("error", error);
}

void VoiceRecordingDetailsItem::OnCreate() {
    if (!audioSource) audioSource = &GetObject().Add<AudioSource>();
    playRecordedSoundButton->onClick.Add(*this, [this] { PlayFrom(0); });
    stopRecordedSoundButton->onClick.Add(this, &VoiceRecordingDetailsItem::Stop);
    mAudioSlider->EventPointerDown.Add(*this, [this](float) { OnSliderPressed(); });
    mAudioSlider->EventPointerUp.Add(this, &VoiceRecordingDetailsItem::OnSliderReleased);
}

void VoiceRecordingDetailsItem::OnEnable() {
    Stop();
    LoadClip();
}

void VoiceRecordingDetailsItem::LoadClip() {
    const std::string url = recordingUrl->GetValue();
    // The same recording is still loaded. After a failed download there is no clip, so enabling
    // the item tries again.
    if (url == previousUrl && audioSource->GetClip()) return;
    // The old clip goes before the new one arrives, or the row could play another row's recording
    // meanwhile.
    SetClip(nullptr);
    error->SetActive(url.empty());
    // Replacing the subscriber ends an earlier download, whose clip would otherwise land in this
    // row. That is needed for an empty address too.
    mDownload = std::make_unique<Subscriber>();
    if (url.empty()) return;
    SoundDownload::Start(*mDownload, url, [self = Ref(this), url](std::shared_ptr<AudioClip> clip) {
        if (!self) return;
        self->previousUrl = url;
        // A null clip means that the download failed. SetClip then leaves the controls locked.
        self->error->SetActive(!clip);
        self->SetClip(std::move(clip));
    });
}

void VoiceRecordingDetailsItem::SetClip(std::shared_ptr<AudioClip> clip) {
    // Read before the clip is moved away at the end.
    const float length = clip ? clip->GetLength() : 0;
    mAudioClipEndTime->SetText(ToMinutesAndSeconds(length));
    mAudioSlider->SetLimits(0, length);
    mAudioSlider->SetInteractable(clip != nullptr);
    playRecordedSoundButton->SetInteractable(clip != nullptr);
    audioSource->SetClip(std::move(clip));
}

void VoiceRecordingDetailsItem::PlayFrom(float seconds) {
    if (!audioSource->GetClip()) return;
    if (lastPlayed && lastPlayed != this) lastPlayed->Stop();
    lastPlayed = this;
    audioSource->Stop();
    audioSource->SetPosition(seconds);
    audioSource->Play();
    isAudioClipPlayed = true;
    ShowPosition(seconds);
    ChangeAudioState(true);
}

void VoiceRecordingDetailsItem::Stop() {
    audioSource->Stop();
    isAudioClipPlayed = false;
    ShowPosition(0);
    ChangeAudioState(false);
}

void VoiceRecordingDetailsItem::OnSliderPressed() {
    if (!audioSource->GetClip()) return;
    audioSource->Stop();
    // Clearing isAudioClipPlayed keeps OnFrame from pulling the slider from under the finger, and
    // the old value tells the release whether to play on.
    isInterrupted = std::exchange(isAudioClipPlayed, false);
    ChangeAudioState(true);
}

void VoiceRecordingDetailsItem::OnSliderReleased(float seconds) {
    // Playback goes on from the new position if the press interrupted it, or if the slider reports
    // that the move was meant. Otherwise the play button returns.
    isInterrupted || mAudioSlider->IsMeant() ? PlayFrom(seconds) : ChangeAudioState(false);
}

void VoiceRecordingDetailsItem::OnFrame() {
    if (!isAudioClipPlayed) return;
    ShowPosition(audioSource->GetPosition());
    // When the clip ends by itself, this last pass brings back the play button, and later frames
    // return early.
    isAudioClipPlayed = audioSource->IsPlaying();
    ChangeAudioState(isAudioClipPlayed);
}

void VoiceRecordingDetailsItem::ShowPosition(float seconds) {
    mAudioSlider->SetValue(seconds);
    mAudioClipCurrentTime->SetText(ToMinutesAndSeconds(seconds));
}

void VoiceRecordingDetailsItem::ChangeAudioState(bool isPlaying) {
    playRecordedSoundButton->GetObject().SetActive(!isPlaying);
    stopRecordedSoundButton->GetObject().SetActive(isPlaying);
}
