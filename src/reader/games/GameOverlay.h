#pragma once

#include "scene/Component.h"

class ColoringBookOverlay;
class FlashCardInfo;
class Game;
class GameInfo;
class GameResult;
class GameResultQuiz;
class LayoutElement;
class Page;
class Text;
class VoiceRecordingInfo;
struct SpeachaceResponse;

// The frame around a page's game: its task and score, the tools of a page to colour, and the windows that
// explain it, tell how it went, and take a child's voice. The scene may leave out any of them.
class GameOverlay : public Component {
public:
    void Describe(Fields& fields) override;

    virtual void Load(Page* aPage);
    virtual void Reset();
    bool HasGame() const { return static_cast<bool>(mGame); }
    void SetActive(bool aActive);
    void SetOverlayScale(float aScale);

    Event<> OnResultWindowClosed;

protected:
    void OnCreate() override;
    void OnEnable() override { ShowDescription(); }
    void OnFrame() override;

    virtual void OnPlay();
    virtual void OnStop();
    virtual void OnGameScoreChanged();
    virtual void OpenWindow(Component& aWindow);

    void ShowDescription(float aMaxWidth = 0);
    void ShowColoringControls(bool aAreShown);
    void CloseWindows();  // all but that of a recording

    Ref<Page> mPage;
    Ref<Game> mGame;
    Ref<SceneObject> mInfoClosed;
    Ref<SceneObject> mInfoOpen;
    Ref<Text> mTextInfo;
    Ref<ColoringBookOverlay> mColoringBookOverlay;

private:
    void Listen(bool aIsListening);
    bool HasTask() const;
    void ShowScore();
    void OnInfoClosed();

    void OnGameFinished();
    void ShowResult();
    void OnResultClosed();

    void OnSpeechAnalysisStarted();
    void OnSpeechAnalysisFinished(std::shared_ptr<const SpeachaceResponse> aResponse);
    void ShowVoiceRecordingInfo();

    Ref<SceneObject> mInteractBlocker;  // covers a finished game until its result has been seen
    std::optional<float> mResultDelay;  // seconds until it is shown; they stand still during a pause
    Ref<RectTransform> mOverlayRect;
    Ref<SceneObject> mRootScore;
    Ref<Text> mTextScore;
    Ref<GameInfo> mWindowInfo;
    Ref<GameResult> mWindowResult;
    Ref<GameResultQuiz> mWindowResultQuiz;
    Ref<FlashCardInfo> mWindowFlashCard;
    Ref<VoiceRecordingInfo> mWindowVoiceRecording;
};
