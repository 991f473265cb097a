/*
 * Takes a child through one test by switching between four panels, of which one is visible at a
 * time. Enabling looks the test up, `StartTest` makes room for the answers, and `Next` and `Back`
 * store the current choice before they show another question. After the last question the answers
 * are put into a copy of the test, scored and, for the child it belongs to, sent.
 */
#include "assessments/answers/AnswerButtons.h"
#include "assessments/answers/TestProgress.h"
#include "assessments/comprehension/CompTests.h"
#include "base/Replace.h"
#include "draw/Image.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/Pictora.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/Users.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui_kit/scrolling/Carousel.h"

// Runs a comprehension test: its books, the questions with next and back, the score. Leaving discards the
// answers.
class CompTestFormManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("testId", mTestId)("welcomeUI", mWelcomeUI)("questionUI", mQuestionUI)("wellDoneUI", mWellDoneUI);
        f("missingUI", mMissingUI)("welcomeInstructions", mWelcomeInstructions)("multiBookScroller",
                                                                                mMultiBookScroller);
        f("currentQuestionText", mCurrentQuestionText)("currentImage", mCurrentImage)("answers", mAnswers);
        f("backButton", mBackButton)("progress", mProgress)("resultText", mResultText);
        f("onGoodResult", mOnGoodResult)("onPoorResult", mOnPoorResult);
        f.Operation("StartTest", &CompTestFormManager::StartTest);
        f.Operation("Next", &CompTestFormManager::Next).Operation("Back", &CompTestFormManager::Back);
    }

protected:
    void OnEnable() override {
        mTest = CompTests::Find(mTestId->GetValue());
        ShowPanel(mTest ? mWelcomeUI : mMissingUI);
        // Comes after the panel is shown, because the scroller is only set up if it is active in
        // the tree by then.
        if (mTest) ShowWelcome();
    }

    // Stops a cover that is still loading and forgets its address, so the next visit loads it
    // afresh.
    void OnDisable() override { ShowCover(""); }

private:
    int GetQuestionCount() const { return static_cast<int>(mTest->questions.size()); }

    void ShowPanel(const Ref<SceneObject>& shown) {
        for (const auto& panel : {mWelcomeUI, mQuestionUI, mWellDoneUI, mMissingUI})
            panel->SetActive(panel.Get() == shown.Get());
    }

    // The server's text is written for a test of 30 questions.
    void ShowWelcome() {
        // Every "30" in the text is replaced: a test of 12 questions reads "12". Quotation marks
        // at the end are then stripped.
        std::string text = ReplaceAll(TranslationManager::GetTranslation("lexile_test_general_info_text"),
                                      "30", std::to_string(GetQuestionCount()));
        while (text.ends_with('"')) text.pop_back();
        mWelcomeInstructions->SetText(text);

        if (!mMultiBookScroller->GetObject().IsActiveInTree()) return;
        // Counts different books, so two questions on the same book add one. `Setup` comes after
        // the count is set.
        mMultiBookScroller->carouselsBooksCount = static_cast<int>(CompTests::GetBookIds(*mTest).size());
        mMultiBookScroller->InitCleanup();
        mMultiBookScroller->Setup();
    }

    void StartTest() {
        // One empty slot for each question. This also wipes the answers of an earlier attempt.
        mChoices.assign(mTest->questions.size(), std::nullopt);
        ShowPanel(mQuestionUI);
        ShowQuestion(0);
    }

    void Next() {
        // Once the score is shown the question panel is inactive, so a second press on the last
        // question cannot finish the test twice.
        if (!mQuestionUI->IsActive() || !mAnswers->GetChosen()) return;
        mChoices[mItemIndex] = mAnswers->GetChosen();
        if (mItemIndex + 1 == GetQuestionCount()) return Finish();
        ShowQuestion(mItemIndex + 1);
    }

    void Back() {
        if (mItemIndex == 0) return;
        // Going back needs no answer. Without one, the slot stays as it was.
        if (mAnswers->GetChosen()) mChoices[mItemIndex] = mAnswers->GetChosen();
        ShowQuestion(mItemIndex - 1);
    }

    void ShowQuestion(int index) {
        mItemIndex = index;
        const Model::CompQuestion& question = mTest->questions[index];
        mCurrentQuestionText->SetText(question.question.value_or(""));
        // Passing the stored choice brings an earlier answer back when the question is seen again.
        mAnswers->Show(question.options, mChoices[index]);
        mBackButton->SetInteractable(index > 0);
        mProgress->Show(index, GetQuestionCount());
        // A question whose book has no cover leaves the picture as it is.
        if (const std::string url = CompTests::GetCover(question.bookId).url; !url.empty()) ShowCover(url);
    }

    void ShowCover(const std::string& url) {
        // Questions in a row about the same book keep the picture without loading it again.
        if (url == mCoverUrl || !mCurrentImage) return;
        mCoverUrl = url;
        // The old request is stopped first, so that its picture does not arrive over the new one.
        if (mCoverRequest) mCoverRequest->Stop();
        mCurrentImage->SetSprite(nullptr);
        // Hidden until the texture is there. The callback holds its own reference to the image and
        // does not need this component.
        mCurrentImage->SetEnabled(false);
        if (url.empty()) return;
        mCoverRequest = &Pictora::get().load(url).into(*mCurrentImage).setFadeTime(0);
        mCoverRequest->withTextureLoadedAction([image = mCurrentImage] { image->SetEnabled(true); }).start();
    }

    void Finish() {
        // Works on a copy, so the record that was looked up stays unanswered.
        Model::CompTest taken = *mTest;
        taken.results.emplace();
        for (int i = 0; i < GetQuestionCount(); ++i)
            taken.results->push_back({taken.questions[i].questionId, *mChoices[i]});
        // Scored after the results are filled in. Every slot has a value by now, since `Next` only
        // moves on with a choice and `Back` never empties one.
        const int score = CompTests::GetScore(taken);
        // A grown-up only tries the test out.
        const auto child = Users::GetActiveChild();
        if (child && child->id == taken.userId) LocalData::SendTakenTest(taken);

        mResultText->SetText(TranslationManager::GetTranslation("comp_test_score") + std::to_string(score) +
                             "%");
        // Shown before the events, so listeners find the result panel open. A score of 51 counts
        // as good, 50 as poor.
        ShowPanel(mWellDoneUI);
        (score > 50 ? mOnGoodResult : mOnPoorResult)();
    }

    Ref<StringPresenter> mTestId;
    Ref<SceneObject> mWelcomeUI;
    Ref<SceneObject> mQuestionUI;
    Ref<SceneObject> mWellDoneUI;
    Ref<SceneObject> mMissingUI;
    Ref<Text> mWelcomeInstructions;
    Ref<Carousel> mMultiBookScroller;
    Ref<Text> mCurrentQuestionText;
    Ref<Image> mCurrentImage;
    Ref<AnswerButtons> mAnswers;
    Ref<Button> mBackButton;
    Ref<TestProgress> mProgress;
    Ref<Text> mResultText;
    Event<> mOnGoodResult;
    Event<> mOnPoorResult;

    // Null while the id matches no test. The missing panel is shown then.
    Record<Model::CompTest> mTest;
    std::vector<std::optional<int>> mChoices;  // for each question
    // Indexes both the questions and `mChoices`, which therefore must have the same length.
    int mItemIndex = 0;
    // The cover shown or being loaded, empty for none.
    std::string mCoverUrl;
    Ref<Pictora> mCoverRequest;
};

REGISTER_COMPONENT(CompTestFormManager);
