/*
 * Leads through a reading-level test: a greeting, the items one by one, then a score that is
 * requested and shown. StartTest loads the form that DetermineProperForm chooses, and
 * LoadNextItemToUI counts right answers in mResult until the last item leads to Finish.
 * PostResults asks for the score and ReceiveResults shows it or offers another try, for which
 * mResult stays as it is. mAttempt ties a score to the latest request of a screen that is still
 * open.
 */
#include "assessments/reading_level/FormManager.h"

#include "assessments/answers/AnswerButtons.h"
#include "assessments/answers/TestProgress.h"
#include "assessments/reading_level/DetermineProperForm.h"
#include "base/Clock.h"
#include "base/Replace.h"
#include "draw/Image.h"
#include "draw/Sprite.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/PresenterController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/DashboardChild.h"
#include "session/Users.h"
#include "text/Text.h"
#include "ui/Button.h"

REGISTER_COMPONENT(FormManager);

namespace {

void ShowText(SceneObject& container, std::string_view name, const std::string& text) {
    SceneObject& label = *container.FindBelow(name);
    label.Get<Text>()->SetText(text);
    // A label without text is hidden, so that it leaves nothing of an earlier item on screen.
    label.SetActive(!text.empty());
}

}  // namespace

void FormManager::Describe(Fields& f) {
    Component::Describe(f);
    f("loaderPanelTime", mLoaderPanelTime);
    f("welcomeUI", mWelcomeUI)("questionUI", mQuestionUI)("wellDoneUI", mWellDoneUI)("missingUI", mMissingUI);
    f("pictureContainer", mPictureContainer)("sentContainer", mSentContainer)("nativeContainer",
                                                                              mNativeContainer);
    f("answers", mAnswers)("progress", mProgress)("resultText", mResultText)("resultDetailsText",
                                                                             mResultDetailsText);
    f("waitSign", mWaitSign)("retryButton", mRetryButton)("goToLibraryButton", mGoToLibraryButton);
    f("submit", mSubmit)("idSend", mIdSend)("abilitySend", mAbilitySend)("uncertaintySend", mUncertaintySend);
    f("testTimeSend", mTestTimeSend);
    f.Operation("StartTest", &FormManager::StartTest).Operation("NextQuestion", &FormManager::NextQuestion);
    f.Operation("LoadNextItemToUI", &FormManager::LoadNextItemToUI)
        .Operation("PostResults", &FormManager::PostResults);
    f.Operation("OnBackButton", &FormManager::OnBackButton);
    f.Operation("OnSkipOrQuitButton", &FormManager::OnSkipOrQuitButton);
}

void FormManager::OnEnable() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    // An empty id stands for a test without a child; its score is shown but neither kept nor
    // submitted.
    mChildId = child ? child->GetId() : "";
    ShowPanel(mWelcomeUI);
    // The name has to match the operation that Describe registers.
    CallLater("StartTest", mLoaderPanelTime);
}

void FormManager::OnDisable() {
    // Otherwise the greeting's timer could start a test after the screen was left.
    CancelCalls();
    ++mAttempt;
}

void FormManager::StartTest() {
    // The test can also be started by hand during the greeting; the timer would then start it a
    // second time and throw away the first answers.
    CancelCalls();
    mFormPrototype = QAFormPrototype::Load(DetermineProperForm::GetChoice().formId);
    if (!mFormPrototype) return ShowPanel(mMissingUI);

    // Cleared as a whole, so that no right answers of an earlier test are counted again.
    mResult = {};
    mResult.formId = mFormPrototype->formId;
    mResult.usesPrior = Users::GetActiveChild() != nullptr;
    mItemIndex = 0;
    ShowPanel(mQuestionUI);
    ShowItem();
}

void FormManager::NextQuestion() {
    // Without a choice the item isn't passed over at once: a screen asks for confirmation first.
    if (!mAnswers->GetChosen()) return PresenterNavigator::OpenScreen("LexileSkipConfirm");
    LoadNextItemToUI();
}

void FormManager::LoadNextItemToUI() {
    // The question panel shows only while a form is loaded and an item is open, so this guards
    // both the form and the index, which is past the end after Finish.
    if (!mQuestionUI->IsActiveInTree()) return;
    const auto& items = mFormPrototype->qAList;
    // An item that is skipped has no choice, so it counts as not correct.
    if (mAnswers->GetChosen() == items[mItemIndex].correct) ++mResult.numberCorrect;
    // With 20 items, the answer to index 19 raises the index to 20 and ends the test.
    if (++mItemIndex == std::ssize(items)) return Finish();
    ShowItem();
}

void FormManager::ShowItem() {
    const QAPrototype& item = mFormPrototype->qAList[mItemIndex];
    const bool isPicture = item.type == QAType::Picture;
    const bool isNative = item.type == QAType::Native;
    mPictureContainer->SetActive(isPicture);
    mNativeContainer->SetActive(isNative);
    // Any type other than picture and native uses this container, so exactly one of the three is
    // shown.
    mSentContainer->SetActive(!isPicture && !isNative);

    if (isPicture) {
        mPictureContainer->FindBelow("Image")->Get<Image>()->SetSprite(
            Sprite::Find(mFormPrototype->GetPicture(mItemIndex)));
    } else {
        SceneObject& container = isNative ? *mNativeContainer : *mSentContainer;
        ShowText(container, "PassageText", item.passageText);
        // The marker for the gap in a sentence becomes a visible line: "a [[]] dog" turns into "a
        // ______ dog".
        ShowText(container, "StemText", ReplaceAll(item.stem, "[[]]", "______"));
    }
    mAnswers->Show(item.foils);
    mProgress->Show(mItemIndex, static_cast<int>(mFormPrototype->qAList.size()));
}

void FormManager::Finish() {
    // The time is set once, before the result is kept, so a later try at scoring still carries the
    // moment at which the test ended.
    mResult.takenAt = Clock::GetUtcNow();
    // Kept before the score is requested, so that a failed request doesn't lose the answers.
    if (!mChildId.empty()) UnsentResults::Instance->KeepReading(mChildId, mResult);
    ShowPanel(mWellDoneUI);
    PostResults();
}

void FormManager::PostResults() {
    mResultText->GetObject().SetActive(false);
    mResultDetailsText->GetObject().SetActive(true);
    mResultDetailsText->SetText(TranslationManager::GetTranslation("checking_your_test_text"));
    mWaitSign->SetActive(true);
    mRetryButton->SetActive(false);
    // Closed until the request is answered; ReceiveResults opens it again with or without a score.
    mGoToLibraryButton->SetInteractable(false);

    // A new try raises the number, so an answer to the one before no longer changes the screen.
    UnsentResults::Instance->Score(mChildId, mResult, [self = Ref(this), attempt = ++mAttempt](auto score) {
        if (self && self->mAttempt == attempt) return self->ReceiveResults(score);
        // The screen was left: the score goes into the account all the same.
        if (score) UnsentResults::Instance->ResendSoon();
    });
}

void FormManager::ReceiveResults(const std::optional<StandardScore>& score) {
    mWaitSign->SetActive(false);
    mGoToLibraryButton->SetInteractable(true);
    mRetryButton->SetActive(!score);
    mResultText->GetObject().SetActive(score.has_value());
    mResultDetailsText->GetObject().SetActive(!score);
    if (!score)
        return mResultDetailsText->SetText(
            TranslationManager::GetTranslation("lexile_check_internet_and_try_again"));

    mResultText->SetText(TranslationManager::GetTranslation("your_at_level_level") + " " +
                         Query::ConvertAbilityToLevel(score->ability, nullptr));
    // The level above is shown to everyone, but a score without a child has no account to go to.
    if (mChildId.empty()) return;
    // The values must be in place before OnSubmit is called. The ability and its uncertainty go as
    // text, and the time is that of the test, not of this submission.
    mIdSend->value = mChildId;
    mAbilitySend->value = std::to_string(score->ability);
    mUncertaintySend->value = std::to_string(score->uncertainty);
    mTestTimeSend->value = mResult.takenAt.ToBritish();
    mSubmit->OnSubmit();
}

void FormManager::ShowPanel(const Ref<SceneObject>& shown) {
    for (const auto& panel : {mWelcomeUI, mQuestionUI, mWellDoneUI, mMissingUI})
        panel->SetActive(panel.Get() == shown.Get());
}

void FormManager::OnBackButton() {
    // After onboarding, back leads to "TopicPickerReg" while skipping or quitting leads to
    // "Library"; from the library or the dashboard, both lead to the same screen.
    PresenterNavigator::OpenScreen(DetermineProperForm::GetChoice().backScreen);
}

void FormManager::OnSkipOrQuitButton() {
    PresenterNavigator::OpenScreen(DetermineProperForm::GetChoice().skipOrQuitScreen);
}
