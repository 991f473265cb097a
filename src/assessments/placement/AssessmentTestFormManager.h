#pragma once

#include "assessments/placement/PlacementRun.h"
#include "scene/Component.h"

class AnswerButtons;
class AudioStem;
class Image;
class Pictora;
class ProcessSubmit;
class Text;

// The screen of the placement test. Each time that it is shown, a new test begins with a new bank.
class AssessmentTestFormManager : public Component {
public:
    // What the last test gave. It stays when the screen is left, and is none while a test runs.
    static inline std::optional<int> currentLevel;

    void Describe(Fields& f) override;

protected:
    void OnCreate() override;
    void OnEnable() override { Begin(); }
    void OnDisable() override;

private:
    void Begin();
    void OnBank(const PlacementRun::Bank& bank);
    void LoadNextItemToUI();
    void ShowQuestion(const Model::AssessmentQuestion& question);
    void LoadPicture();
    void OnPictureFailed();
    void Finish();
    void OnLevelRefused();
    void ShowPanel(const Ref<SceneObject>& shown);

    PlacementRun::Limits mLimits;
    Ref<SceneObject> mLoaderPanel;
    Ref<SceneObject> mFailedPanel;
    Ref<SceneObject> mQuestionUI;
    Ref<SceneObject> mWellDoneUI;
    Ref<Text> mTaskDescriptionText;
    Ref<SceneObject> mStemHolder;
    Ref<Text> mStemText;
    Ref<Image> mCurrentImage;
    Ref<SceneObject> mPictureError;
    Ref<AudioStem> mAudio;
    Ref<AnswerButtons> mAnswers;
    Ref<Text> mResultText;
    Ref<Text> mResultDetailsText;
    Ref<SceneObject> mUnsentNote;
    Ref<ProcessSubmit> mSubmit;

    std::optional<PlacementRun> mRun;
    int mAttempt = 0;         // tells late banks from the one that is waited for
    std::string mPictureUrl;  // "" for a question without one
    Ref<Pictora> mPictureRequest;
};
