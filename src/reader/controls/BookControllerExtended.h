#pragma once

#include "reader/controls/BookController.h"

class AnimatedScreen;

// The controls of the book screen. They fade when nobody needs them, and have a window of settings.
class BookControllerExtended : public BookController {
public:
    void Describe(Fields& fields) override;

    void OnPrevClicked() override;
    void OnSettingsClicked();
    void TriggerPause() { OnPauseClicked(); }

protected:
    void OnCreate() override;
    void OnBookDataLoaded() override;
    void OnPageLoading(int aIndex) override;
    void OnPageLoaded(int aIndex) override;
    void ShowControls(bool aIsPaused) override;
    void HideIdleControls(bool aHasActivity) override;
    bool IsListening() const override;
    bool IsCovered() const override;

private:
    void OnSettingsClosed();
    void OnBookEnded(bool aFinished);

    void FadeControls(bool aAreShown);

    Ref<AnimatedScreen> mWindowSettings;
    Ref<Button> mButtonSettings;
    float mPausedControlHideDelay = 2;
};
