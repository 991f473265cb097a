/*
 * Takes a child through a placement test, from the request for a question bank to the level that
 * is shown, stored and submitted. Begin fetches the bank, OnBank builds a PlacementRun from it,
 * and LoadNextItemToUI passes each chosen answer to that run until it has no question left, which
 * leads to Finish. The run holds the rules of level and order, while the code here shows its
 * current question. ShowQuestion has to set mPictureUrl before LoadPicture, which reads its
 * address from there.
 */
#include "assessments/placement/AssessmentTestFormManager.h"

#include "assessments/answers/AnswerButtons.h"
#include "assessments/placement/AssessmentTestsManager.h"
#include "assessments/placement/AudioStem.h"
#include "assessments/results/UnsentResults.h"
#include "base/Unicode.h"
#include "base/Words.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "draw/Image.h"
#include "local_db/LocalData.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/framework/pictures/Pictora.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/Users.h"
#include "text/Text.h"

REGISTER_COMPONENT(AssessmentTestFormManager);

namespace {

// The configuration names a text for each level: "level-1:id,level-2:id".
std::string DescribeLevel(int level) {
    // The key is compared as a whole, so level 1 doesn't match "level-10". With
    // "level-1:a,level-2:b", level 2 gives the translation of b; a level that isn't listed gives
    // "".
    const std::string key = "level-" + std::to_string(level);
    const std::string texts = LocalData::configDataTable().GetString("level_cefr_level").value_or("");
    for (const auto piece : SplitList(texts, ',')) {
        const auto parts = SplitList(piece, ':');
        if (parts.size() > 1 && parts[0] == key) return TranslationManager::GetTranslation(parts[1]);
    }
    return "";
}

// Up to the first blank one; the first two always count.
std::vector<std::string> GetOptions(const Model::AssessmentQuestion& question) {
    const auto& options = question.options;
    const auto isBlank = [](const std::string& option) { return TrimBlanks(option).empty(); };
    // Starting at the third option needs at least two, which holds because PlacementRun drops
    // questions with fewer. The options "a", "b", "", "d" give a and b.
    return {options.begin(), std::find_if(options.begin() + 2, options.end(), isBlank)};
}

}  // namespace

void AssessmentTestFormManager::Describe(Fields& f) {
    Component::Describe(f);
    f("maxLevelStabilize", mLimits.maxLevelStabilize)("questionCountAllowed", mLimits.questionCountAllowed);
    f("loaderPanel", mLoaderPanel)("failedPanel", mFailedPanel)("questionUI", mQuestionUI)("wellDoneUI",
                                                                                           mWellDoneUI);
    f("taskDescriptionText", mTaskDescriptionText)("stemHolder", mStemHolder)("stemText", mStemText);
    f("currentImage", mCurrentImage)("pictureUrl", mPictureUrl)("pictureError", mPictureError)(
        "audio", mAudio)("answers", mAnswers);
    f("resultText", mResultText)("resultDetailsText", mResultDetailsText)("unsentNote", mUnsentNote)("submit",
                                                                                                     mSubmit);
    f.Operation("Begin", &AssessmentTestFormManager::Begin);
    f.Operation("LoadPicture", &AssessmentTestFormManager::LoadPicture);
    f.Operation("LoadNextItemToUI", &AssessmentTestFormManager::LoadNextItemToUI);
}

void AssessmentTestFormManager::OnCreate() {
    mSubmit->processError.Add(*this, [this](const auto&) { OnLevelRefused(); });
}

void AssessmentTestFormManager::OnDisable() {
    // A bank that is still on its way now carries an old number, so it can't start a test on a
    // screen that was left.
    ++mAttempt;
    mRun.reset();
}

void AssessmentTestFormManager::Begin() {
    currentLevel.reset();
    ShowPanel(mLoaderPanel);
    // The number is raised before the request goes out, so if Begin runs twice, the first bank is
    // ignored.
    AssessmentTestsManager::Instance->GetQuestionBank(
        [self = Ref(this), attempt = ++mAttempt](const auto& bank) {
            if (self && self->mAttempt == attempt) self->OnBank(bank);
        });
}

void AssessmentTestFormManager::OnBank(const PlacementRun::Bank& bank) {
    const auto child = Users::GetActiveChild();
    // The run works on its own copy, so its draws don't use up the manager's bank. A child of six
    // or younger starts on level 2, an older one or one of unknown age on level 5.
    mRun.emplace(bank, PlacementRun::GetStartLevel(child ? child->age : std::nullopt), mLimits);
    // An incomplete bank comes as an empty one, which gives no first question.
    if (!mRun->GetQuestion()) return ShowPanel(mFailedPanel);
    ShowPanel(mQuestionUI);
    ShowQuestion(*mRun->GetQuestion());
}

void AssessmentTestFormManager::LoadNextItemToUI() {
    const auto chosen = mAnswers->GetChosen();
    if (!chosen || !mRun || !mRun->GetQuestion()) return;
    // Answer also draws the next question; none means that a limit is reached or the bank is used
    // up.
    mRun->Answer(*chosen);
    if (!mRun->GetQuestion()) return Finish();
    ShowQuestion(*mRun->GetQuestion());
}

// The text of a picture question is its task. A sound takes the place of a picture.
void AssessmentTestFormManager::ShowQuestion(const Model::AssessmentQuestion& question) {
    const std::string text = question.text.value_or("");
    const std::string audio(TrimBlanks(question.audio.value_or("")));
    const bool hasAudio = HttpAddress::IsWeb(audio);
    mPictureUrl = hasAudio ? "" : DynamicImage(question.image).url;

    // With a picture, the text becomes the task and the stem is hidden, so that it isn't shown
    // twice.
    mTaskDescriptionText->SetText(mPictureUrl.empty() ? question.question.value_or("") : text);
    mStemText->SetText(text);
    mStemHolder->SetActive(mPictureUrl.empty() && !TrimBlanks(text).empty());
    LoadPicture();
    mAudio->Load(hasAudio ? audio : "");
    mAnswers->Show(GetOptions(question));
}

void AssessmentTestFormManager::LoadPicture() {
    // Stopped first, so that a slow picture of the previous question can't appear with this one.
    if (mPictureRequest) mPictureRequest->Stop();
    mPictureError->SetActive(false);
    mCurrentImage->SetSprite(nullptr);
    mCurrentImage->GetObject().SetActive(!mPictureUrl.empty());
    if (mPictureUrl.empty()) return;
    mPictureRequest = &Pictora::get().load(mPictureUrl).into(*mCurrentImage).setFadeTime(0);
    mPictureRequest->withErrorAction([self = Ref(this)](const std::string& message) {
        // A request that was stopped on purpose is no failure, so it must not bring up the error
        // sign.
        if (self && message != Pictora::stoppedMessage) self->OnPictureFailed();
    });
    mPictureRequest->start();
}

void AssessmentTestFormManager::OnPictureFailed() {
    mCurrentImage->GetObject().SetActive(false);
    mPictureError->SetActive(true);
}

void AssessmentTestFormManager::Finish() {
    const int level = mRun->GetLevel();
    // Set before the child is looked up: without an active child the level is still shown, but
    // nothing is stored or submitted.
    currentLevel = level;
    mResultText->SetText(Unicode::ToUpper(TranslationManager::GetTranslation("level_text")) + " " +
                         std::to_string(level));
    mResultDetailsText->SetText(DescribeLevel(level));
    mUnsentNote->SetActive(false);
    ShowPanel(mWellDoneUI);

    const auto child = Users::GetActiveChild();
    if (!child) return;
    AssessmentTestsManager::Instance->AddAndSaveLevelHistory(child->GetId(), level);
    // Kept before the submission, so that the level is already there when OnLevelRefused asks for
    // a resend.
    UnsentResults::Instance->KeepLevel(child->GetId(), level);
    mSubmit->OnSubmit();
}

void AssessmentTestFormManager::OnLevelRefused() {
    mUnsentNote->SetActive(true);
    UnsentResults::Instance->ResendSoon();
}

void AssessmentTestFormManager::ShowPanel(const Ref<SceneObject>& shown) {
    for (const auto& panel : {mLoaderPanel, mFailedPanel, mQuestionUI, mWellDoneUI})
        panel->SetActive(panel.Get() == shown.Get());
}
