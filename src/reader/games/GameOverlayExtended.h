#pragma once

#include "reader/games/GameOverlay.h"

class AudioEffect;

// The book screen's: with a bar for the score, windows of the navigator, and a task that can be heard again.
class GameOverlayExtended : public GameOverlay {
public:
    void Describe(Fields& fields) override;

    void Load(Page* aPage) override;
    void Reset() override;
    void ResetGameInfo();
    void ToggleGameInfo();
    void RepairArabicGameInfo(float maxWidth) { ShowDescription(maxWidth); }

protected:
    void OnEnable() override { ResetGameInfo(); }
    void OnFrame() override;
    void OnPlay() override;
    void OnStop() override;
    void OnGameScoreChanged() override;
    void OpenWindow(Component& aWindow) override;

private:
    void OnPause() { ShowColoringControls(false); }
    void OnResume() { ShowColoringControls(IsRunning()); }
    void SetScoreFill(float avalue);
    AudioEffect* FindSpokenTask() const;

    Ref<RectTransform> mRectProgressFill;  // its right edge stands at the score
};
