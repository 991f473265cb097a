/*
 * Declares the player of a soundtrack as a scene component that also hears when the program
 * pauses, ends or is returned to. The caller fills next before the screen is enabled, and the
 * player takes it from there. Buttons, slider and outside callers share the same position and
 * playing state, and the two events report changes to others.
 */
#pragma once

#include "program/QuitHandlerManager.h"
#include "reader/audio/ListeningRecord.h"

class AudioClip;
class AudioSlider;
class AudioSource;
class Button;
class Text;

// The player of an audio book. Each opening is one listening, which is recorded once.
class AudioBook : public Component, public Model::IQuitHandler {
public:
    // What the details screen hands over.
    struct Soundtrack {
        std::string bookId;
        int numberOfPages = 0;
        // In seconds; when it isn't above 0, the length of the clip is used instead.
        float narrationTime = 0;
        std::shared_ptr<AudioClip> clip;
    };
    static Soundtrack next;

    // Raised at each start and stop, even if the state was the same before.
    Event<bool> EventPlayingChanged;
    Event<> EventSeekEnded;

    void Describe(Fields& f) override;

    void OnPauseClicked();
    void OnResumeClicked();  // from the start when it has ended
    // Limited to the length of the book; doesn't start a paused one.
    void Seek(float seconds);
    void OnBackClicked();

    bool IsPlaying() const { return isAudioClipPlayed; }
    float GetPosition() const { return mPosition; }
    float GetLength() const { return estimatedLength; }
    static std::string FormatTimeToString(float seconds);

    void OnMyAppQuit() override;
    void OnMyAppReturned() override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void OnSliderPressed(float);
    void OnSliderMoved(float seconds);
    void OnSliderReleased(float seconds);

    void PlayRecordedAudio();
    void StopAudio();
    void FollowSound();
    void ShowPosition(float seconds);
    void SetPlaying(bool isPlaying);
    void SaveStatistics(bool atEndOfAudio);
    BookReadingData MakeReading() const;
    // Stores a copy of the record so far and calls itself again later, until the record is closed.
    void KeepReading();
    void HandInReading();

    Ref<AudioSource> audioSource;
    Ref<AudioSlider> audioSlider;
    Ref<Text> audioNowText;
    Ref<Text> audioEndText;
    Ref<Button> mButtonResume;
    Ref<Button> mButtonPause;

    std::string mBookId;
    // Without the silent tail that is added for playing; 0 until a soundtrack is opened.
    float estimatedLength = 0;
    float mPosition = 0;
    bool isAudioClipPlayed = false;
    bool mIsSliderHeld = false;
    std::optional<ListeningRecord> mListening;  // none once it is recorded
};
