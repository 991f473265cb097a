/*
 * Plays the soundtrack of a book, moves the slider and the time with it, and records what was
 * heard. OnEnable() takes the soundtrack from the static next and starts both the sound and the
 * record. While it plays, each frame copies the source's position into mPosition and the record
 * through FollowSound(); every start of the sound begins from mPosition. The record is handed in
 * when the book is heard to its end, the screen is left, the program quits or a new day begins,
 * and until then a copy is kept at intervals.
 */
#include "reader/audio/AudioBook.h"

#include "base/Logging.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "device/Application.h"
#include "media/AudioSource.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "session/ReadingEvents.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui_kit/widgets/AudioSlider.h"

namespace {

// Added behind the clip so that the position can run past estimatedLength, where OnFrame() notices
// the end.
constexpr float silentTail = 30;  // seconds; the player ends the sound, not the sound itself

}  // namespace

REGISTER_COMPONENT(AudioBook);

AudioBook::Soundtrack AudioBook::next;

void AudioBook::Describe(Fields& f) {
    Component::Describe(f);
    f("audioSource", audioSource)("audioSlider", audioSlider)("audioNowText", audioNowText);
    f("audioEndText", audioEndText)("buttonResume", mButtonResume)("buttonPause", mButtonPause);
    f.Value("isPlaying", &AudioBook::IsPlaying).Value("time", &AudioBook::GetPosition);
    f.Operation("OnBackClicked", &AudioBook::OnBackClicked);
    f.Operation("KeepReading", &AudioBook::KeepReading);
}

void AudioBook::OnCreate() {
    mButtonResume->onClick.Add(this, &AudioBook::OnResumeClicked);
    mButtonPause->onClick.Add(this, &AudioBook::OnPauseClicked);
    audioSlider->EventPointerDown.Add(this, &AudioBook::OnSliderPressed);
    audioSlider->onValueChanged.Add(this, &AudioBook::OnSliderMoved);
    audioSlider->EventPointerUp.Add(this, &AudioBook::OnSliderReleased);
    Model::QuitHandlerManager::AddNewHandlerMiddle(*this);
}

void AudioBook::OnEnable() {
    // Emptied as it is taken, so enabling the screen again without a new soundtrack starts
    // nothing.
    const Soundtrack soundtrack = std::exchange(next, {});
    if (!soundtrack.clip) return;
    mBookId = soundtrack.bookId;
    estimatedLength = soundtrack.clip->GetLength();
    // Of no time at all, the first second would be the whole book.
    mListening.emplace(soundtrack.numberOfPages,
                       soundtrack.narrationTime > 0 ? soundtrack.narrationTime : estimatedLength);
    audioSource->SetClip(soundtrack.clip->WithSilence(silentTail));
    // The limits use the length without the silent tail.
    audioSlider->SetLimits(0, estimatedLength);
    audioEndText->SetText(FormatTimeToString(estimatedLength));
    ShowPosition(0);
    PlayRecordedAudio();
    KeepReading();
}

void AudioBook::OnFrame() {
    if (!isAudioClipPlayed) return;
    FollowSound();
    // ShowPosition() caps mPosition at estimatedLength, so the end is reached when the two are
    // equal.
    if (mPosition < estimatedLength) return;
    StopAudio();
    SaveStatistics(true);
}

// Also when the screen is left by another way than its arrow.
void AudioBook::OnDisable() {
    // Harmless after the arrow was used: the record is gone by then, and nothing is handed in
    // twice.
    OnBackClicked();
    mIsSliderHeld = false;
    audioSource->SetClip(nullptr);
}

void AudioBook::OnDestroy() { Model::QuitHandlerManager::Remove(*this); }

// A mere pause keeps a copy and leaves the listening open; a real end hands it in.
void AudioBook::OnMyAppQuit() { Application::HasQuit() ? OnBackClicked() : KeepReading(); }

// Each day gets its own minutes.
void AudioBook::OnMyAppReturned() {
    if (!mListening || !mListening->IsOfEarlierDay()) return;
    HandInReading();
    mListening->BeginAnew();
}

// Controls

void AudioBook::OnPauseClicked() {
    // Catches up with the sound before it stops, or what was heard since the last frame would be
    // missing from the record.
    if (isAudioClipPlayed) FollowSound();
    StopAudio();
}

void AudioBook::OnResumeClicked() {
    if (isAudioClipPlayed || mIsSliderHeld || !audioSource->GetClip()) return;
    // A finished book starts over; otherwise the first frame would find the end again and stop.
    if (mPosition >= estimatedLength) Seek(0);
    PlayRecordedAudio();
}

void AudioBook::Seek(float seconds) {
    // Credits what was heard up to the old place before mPosition changes, so that the jump itself
    // isn't taken for listening.
    if (isAudioClipPlayed) FollowSound();
    ShowPosition(seconds);
    if (mListening) mListening->JumpTo(mPosition);
    // Playing again makes the source start from the new mPosition; a paused book stays paused.
    if (isAudioClipPlayed) PlayRecordedAudio();
    EventSeekEnded();
}

void AudioBook::OnBackClicked() {
    StopAudio();
    SaveStatistics(false);
}

void AudioBook::OnSliderPressed(float) {
    mIsSliderHeld = true;
    // With the sound stopped, OnFrame() no longer moves the slider while it is held.
    StopAudio();
}

// Dragging changes the text alone. mPosition and the record wait for the release.
void AudioBook::OnSliderMoved(float seconds) { audioNowText->SetText(FormatTimeToString(seconds)); }

void AudioBook::OnSliderReleased(float seconds) {
    // Without a press there is nothing to do, as when the screen was disabled in the middle of a
    // drag.
    if (!std::exchange(mIsSliderHeld, false)) return;
    Seek(seconds);
    // Pressing has stopped the sound, so Seek() doesn't start it. It plays from here even if it
    // was paused before the press.
    PlayRecordedAudio();
}

// Playing

void AudioBook::PlayRecordedAudio() {
    audioSource->Stop();
    audioSource->SetPosition(mPosition);
    audioSource->Play();
    SetPlaying(true);
}

void AudioBook::StopAudio() {
    audioSource->Stop();
    SetPlaying(false);
}

void AudioBook::FollowSound() {
    ShowPosition(audioSource->GetPosition());
    if (mListening) mListening->HearUpTo(mPosition);
}

void AudioBook::ShowPosition(float seconds) {
    // Keeps the silent tail out of sight: with a length of 125 seconds, a source at 125.4 shows as
    // 125.
    mPosition = std::clamp(seconds, 0.0f, estimatedLength);
    audioSlider->SetValueSilently(mPosition);
    audioNowText->SetText(FormatTimeToString(mPosition));
}

void AudioBook::SetPlaying(bool isPlaying) {
    isAudioClipPlayed = isPlaying;
    mButtonPause->GetObject().SetActive(isPlaying);
    mButtonResume->GetObject().SetActive(!isPlaying);
    EventPlayingChanged(isPlaying);
}

std::string AudioBook::FormatTimeToString(float seconds) {
    // Fractions are cut off: 125.9 seconds read "02:05", and 3725 read "1:02:05".
    const int whole = static_cast<int>(seconds);
    char text[32];
    // Without the hours, the end of a long book would read as its beginning.
    if (whole >= 3600) {
        std::snprintf(text, sizeof text, "%d:%02d:%02d", whole / 3600, whole / 60 % 60, whole % 60);
    } else {
        std::snprintf(text, sizeof text, "%02d:%02d", whole / 60, whole % 60);
    }
    return text;
}

// Who has skipped to the end may still go back and hear the rest.
void AudioBook::SaveStatistics(bool atEndOfAudio) {
    // Reaching the end closes the record only if it is complete, while leaving the screen closes
    // it in either case.
    if (!mListening || (atEndOfAudio && !mListening->IsComplete())) return;
    HandInReading();
    mListening.reset();
}

BookReadingData AudioBook::MakeReading() const {
    // Needs an open record; the callers check mListening first.
    BookReadingData reading = mListening->MakeReading();
    reading.bookId = mBookId;
    return reading;
}

// A program that is killed never sees the end of the listening.
void AudioBook::KeepReading() {
    // Drops the call still waiting. Pauses also lead here, and each would otherwise start another
    // chain of calls.
    CancelCalls();
    if (!mListening) return;
    const BookReadingData reading = MakeReading();
    if (reading.duration > 0 && BookStatistics::Instance) BookStatistics::Instance->KeepReadingData(reading);
    CallLater("KeepReading", BookStatistics::secondsToKeepAgain);
}

void AudioBook::HandInReading() {
    const BookReadingData reading = MakeReading();
    // Returns before the event, so a book that was opened but not heard doesn't count as closed.
    if (reading.duration <= 0) return LogInfo("AudioBook: nothing was heard");
    if (BookStatistics::Instance) BookStatistics::Instance->SendReadingData(reading);
    ReadingEvents::EventBookClosed();
}
