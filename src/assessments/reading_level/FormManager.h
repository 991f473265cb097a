#pragma once

#include "assessments/reading_level/QAFormPrototype.h"
#include "assessments/results/UnsentResults.h"
#include "base/Event.h"

class AnswerButtons;
class Button;
class ProcessSubmit;
class StringController;
class TestProgress;
class Text;

// The screen of the reading-level test: a greeting, the items of a form, and the level that they give.
class FormManager : public Component {
public:
    void Describe(Fields& f) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void StartTest();
    void NextQuestion();
    void LoadNextItemToUI();
    void ShowItem();
    void Finish();
    void PostResults();
    void ReceiveResults(const std::optional<StandardScore>& score);
    void ShowPanel(const Ref<SceneObject>& shown);

    void OnBackButton();
    void OnSkipOrQuitButton();

    float mLoaderPanelTime = 1;  // seconds, after which the test starts by itself
    Ref<SceneObject> mWelcomeUI;
    Ref<SceneObject> mQuestionUI;
    Ref<SceneObject> mWellDoneUI;
    Ref<SceneObject> mMissingUI;
    Ref<SceneObject> mPictureContainer;  // with an "Image"
    Ref<SceneObject> mSentContainer;     // with a "PassageText" and a "StemText", like the next
    Ref<SceneObject> mNativeContainer;
    Ref<AnswerButtons> mAnswers;
    Ref<TestProgress> mProgress;
    Ref<Text> mResultText;
    Ref<Text> mResultDetailsText;
    Ref<SceneObject> mWaitSign;
    Ref<SceneObject> mRetryButton;
    Ref<Button> mGoToLibraryButton;
    Ref<ProcessSubmit> mSubmit;
    Ref<StringController> mIdSend;
    Ref<StringController> mAbilitySend;
    Ref<StringController> mUncertaintySend;
    Ref<StringController> mTestTimeSend;

    std::optional<QAFormPrototype> mFormPrototype;
    int mItemIndex = 0;
    std::string mChildId;
    ReadingResult mResult;
    int mAttempt = 0;  // tells late scores from the one that is waited for
};
