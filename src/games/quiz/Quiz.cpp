/*
 * Runs a quiz on the layers of a page. LoadQuestion puts a question and its answers on them, and
 * OnAnswerClick notes the first answer, marks it and has ShowNextQuestion called a little later.
 * That either ends the game or starts a fade, which OnFrame drives: out, LoadQuestion at the turn,
 * and in again. Buttons are off from the answer to the end of the fade. mQuestionIndex picks the
 * question, its sound and its place in mAnswers, so questions have to come in order.
 */
#include "games/quiz/Quiz.h"

#include "base/Logging.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/ButtonLayer.h"
#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/text/ArabicUtils.h"
#include "book_runtime/text/TextLayer.h"
#include "draw/Image.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"

REGISTER_COMPONENT(Quiz);

using Xml::VariableType;

namespace {

constexpr float answerTime = 1.5f;  // seconds that an answer stays before the next question comes
constexpr ButtonLayer::State buttonStates[] = {ButtonLayer::State::Normal, ButtonLayer::State::Active,
                                               ButtonLayer::State::Disabled};

void ShowText(Layer* aLayer, const std::string& aText, bool aIsRightToLeft) {
    if (auto* layer = dynamic_cast<TextLayer*>(aLayer))
        ArabicUtils::Show(*layer->GetTextComponent(), aText, aIsRightToLeft);
}

// An index out of range gives an empty text, as when a question has fewer than four answers or
// validanswer is -1.
std::string GetText(const Quiz::Question::Texts& aTexts, int aIndex) {
    return aIndex >= 0 && aIndex < std::ssize(aTexts) ? aTexts[static_cast<std::size_t>(aIndex)] : "";
}

// The buttons were made before anybody knew the answers.
void LetTextShrink(Text& text) {
    constexpr float smallest = 24;
    TextStyle style = text.GetStyle();
    style.isBestFit = true;
    style.maxSize = style.size;
    // A text that is already smaller than 24 keeps its own size as the lower bound, so the bounds
    // can't cross.
    style.minSize = std::min(style.size, smallest);
    text.SetStyle(style);
}

}  // namespace

void Quiz::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("fadeTime", mFadeTime)("rightTemplate", mRightTemplate)("wrongTemplate", mWrongTemplate);
    fields("justBegun", mJustBegun);
    // CallLater and CancelCalls use this same name, so they have to change together.
    fields.Operation("ShowNextQuestion", &Quiz::ShowNextQuestion);
}

void Quiz::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Game::Load(aPage, aData, aTypeId);
    const auto data = ReadGameData<Data>(aData);
    if (!data) return;
    mData = *data;
    mQuestionLayer = aPage->GetLayer(mData.questionlayer);
    mReadButtonLayer = aPage->GetLayer(mData.readbuttonlayer);
    mAnswerLayers = {aPage->GetLayer(mData.answerlayer1), aPage->GetLayer(mData.answerlayer2),
                     aPage->GetLayer(mData.answerlayer3), aPage->GetLayer(mData.answerlayer4)};
    for (Layer* button : GetButtons()) {
        button->SetInteractionType(Layer::InteractType::Press);
        button->SetInteractionLimit(0);
        button->EventPressed.Add(
            this, button == mReadButtonLayer ? &Quiz::OnReadButtonClick : &Quiz::OnAnswerClick);
    }
    for (const auto& answer : mAnswerLayers) {
        if (const auto button = answer.As<ButtonLayer>()) LetTextShrink(*button->TextComponent());
    }
    mAudioGoodAnswer = aPage->GetAudioEffect(mData.effectGoodAnswer);
    mAudioBadAnswer = aPage->GetAudioEffect(mData.effectBadAnswer);
    // One entry for each question, even one without a sound, so that mQuestionIndex fits both
    // lists.
    for (const Question& question : mData.questions) {
        mAudioQuestions.emplace_back(aPage->GetAudioEffect(question.audio));
    }
    LoadQuestion(0, false);
}

std::vector<Layer*> Quiz::GetButtons() const {
    std::vector<Layer*> buttons;
    if (mReadButtonLayer) buttons.push_back(mReadButtonLayer.Get());
    for (const auto& answer : mAnswerLayers) {
        if (answer) buttons.push_back(answer.Get());
    }
    return buttons;
}

// Playing

void Quiz::Play() {
    // Has to go before LoadQuestion, which leaves the layers unseen during a fade.
    mIsFading = false;
    LoadQuestion(0, false);
    mAnswers.clear();
    Game::Play();
    // Comes after Game::Play, as nothing is read while the game isn't playing.
    ReadQuestion();
}

void Quiz::Reset() {
    Game::Reset();
    mAnswers.clear();
    if (std::exchange(mIsFading, false)) SetOpacity(1);
    LoadQuestion(0, false);
}

void Quiz::Stop() {
    Game::Stop();
    if (mQuestionLayer) ShowText(mQuestionLayer.Get(), mQuestionLayer->GetText(), false);
    for (const auto& answer : mAnswerLayers) {
        if (answer) answer->ResetResources();
    }
}

void Quiz::Resume() {
    Game::Resume();
    mJustBegun->SetActive(true);
}

void Quiz::GameOver(bool aVictory) {
    const auto right =
        std::count_if(mAnswers.begin(), mAnswers.end(), [](auto& answer) { return answer.iscorrect; });
    // The rating sets right answers against all questions. aVictory has no part in it, and
    // ShowNextQuestion passes true whatever the answers were.
    UserRating = RateAnswers(static_cast<int>(right), GetQuestionCount());
    Game::GameOver(aVictory);
}

// Questions

// A question without texts is one about the pictures of the answers. Where there are texts, empty ones at the
// end are no answers.
int Quiz::GetChoiceCount() const {
    const Question& question = mData.questions[static_cast<std::size_t>(mQuestionIndex)];
    auto answers = question.GetAnswers(*mPage->GetData());
    const bool hasTexts = !std::ranges::all_of(answers, &std::string::empty);
    // The right answer is kept even if it is empty. With "cat", "dog", "", "" and validanswer 1,
    // two choices are left; with validanswer 2, three. hasTexts makes sure that the list can't run
    // empty here.
    while (hasTexts && answers.back().empty() && std::ssize(answers) != question.validanswer + 1)
        answers.pop_back();
    // An empty list of answers means that all four layers can be chosen.
    return answers.empty() ? mostAnswers : std::min(static_cast<int>(answers.size()), mostAnswers);
}

void Quiz::LoadQuestion(int aIndex, bool aRead) {
    if (aIndex < 0 || aIndex >= GetQuestionCount()) return;
    // A call still waiting from an answer would move on from the question loaded now.
    CancelCalls("ShowNextQuestion");
    // Set before the calls below, since GetScore and GetChoiceCount read it.
    mQuestionIndex = aIndex;
    OnScoreChanged();
    TakeMarksOff();

    const Question& question = mData.questions[static_cast<std::size_t>(aIndex)];
    const Xml::Page& page = *mPage->GetData();
    const bool isRightToLeft = page.lang == 1;
    ShowText(mQuestionLayer.Get(), isRightToLeft ? question.GetQuestion(page) : question.question,
             isRightToLeft);
    const auto answers = question.GetAnswers(page);
    for (int i = 0; i < mostAnswers; ++i) {
        Layer* layer = mAnswerLayers[static_cast<std::size_t>(i)].Get();
        if (!layer) continue;
        // Done for layers without an answer too, so that they lose the text of the question
        // before.
        layer->SetText(GetText(question.answers, i));
        if (!isRightToLeft || i >= std::ssize(answers)) continue;
        ShowText(layer, GetText(answers, i), true);
        LogInfo("Lang: " + std::to_string(page.lang) + ", Answer[" + std::to_string(i) +
                "]: " + GetText(answers, i));
    }
    // In the middle of a fade, the new question starts unseen, and Fade brings it in.
    SetOpacity(mIsFading ? 0 : 1);
    if (aRead) ReadQuestion();
}

void Quiz::ReadQuestion() {
    if (!IsPlaying() || mAudioQuestions.empty()) return;
    // Stops the question before, or this one if it is read again, so that no two sound at once.
    for (const auto& audio : mAudioQuestions) {
        if (audio && audio->IsPlaying()) audio->Stop();
    }
    PlaySound(mAudioQuestions[static_cast<std::size_t>(mQuestionIndex)]);
}

void Quiz::OnAnswerClick(Layer* aAnswer) {
    // There is one entry for each answered question, so at index 2 a third entry means that this
    // one has its answer. Touches after that don't count.
    const bool isAnswered = std::ssize(mAnswers) > mQuestionIndex;
    if (!IsPlaying() || isAnswered || GetQuestionCount() == 0) return;
    const auto place = std::find(mAnswerLayers.begin(), mAnswerLayers.end(), aAnswer);
    const int index = static_cast<int>(place - mAnswerLayers.begin());
    // A layer that isn't found gives index 4, which is never below the choice count, so it ends
    // here too.
    if (index >= GetChoiceCount()) return;

    const Question& question = mData.questions[static_cast<std::size_t>(mQuestionIndex)];
    const bool isRight = index == question.validanswer;
    AddTouchEvent(mQuestionIndex, GetQuestionCount(), isRight);
    ++(isRight ? mNumberOfCorrectAttempts : mNumberOfWrongAttempts);
    mLastSelectedLayer = aAnswer;
    Mark(*aAnswer, isRight);
    // Fade switches touches on again once the next question is fully seen.
    SetInteractionEnabled(false);

    const Xml::Page& page = *mPage->GetData();
    const auto answers = question.GetAnswers(page);
    Answer answer{isRight, question.GetQuestion(page), index, GetText(answers, index),
                  GetText(answers, question.validanswer)};
    if (answer.useranswer.empty()) answer.userPicture = GetPicture(index);
    if (answer.correctanswer.empty()) answer.correctPicture = GetPicture(question.validanswer);
    mAnswers.push_back(std::move(answer));
    CallLater("ShowNextQuestion", answerTime);
}

std::shared_ptr<Sprite> Quiz::GetPicture(int aAnswer) const {
    if (aAnswer < 0 || aAnswer >= mostAnswers) return nullptr;
    const auto& layer = mAnswerLayers[static_cast<std::size_t>(aAnswer)];
    const Image* image = layer ? layer->GetObject().GetBelow<Image>() : nullptr;
    return image ? image->GetSprite() : nullptr;
}

void Quiz::ShowNextQuestion() {
    if (mQuestionIndex + 1 >= GetQuestionCount()) return GameOver(true);
    // mQuestionIndex stays until the fade out is done, so SetOpacity still goes by the old
    // question's choices.
    mIsFading = mIsFadingOut = true;
    mFadeStart = mPage->GetTime();
}

// Look

void Quiz::OnFrame() {
    PollLoading();
    if (mIsFading && IsPlaying() && !IsPaused()) Fade();
}

void Quiz::Fade() {
    // Each half takes mFadeTime: 0.2 s into 0.5 s, part is 0.4, and the opacity is 0.6 on the way
    // out or 0.4 on the way in.
    const float part = std::clamp((mPage->GetTime() - mFadeStart) / mFadeTime, 0.0f, 1.0f);
    SetOpacity(mIsFadingOut ? 1 - part : part);
    if (part < 1) return;
    // The turn: mIsFading is still set, so LoadQuestion leaves all at opacity 0, and the clock
    // starts again for the way in.
    if (std::exchange(mIsFadingOut, false)) {
        LoadQuestion(mQuestionIndex + 1, true);
        mFadeStart = mPage->GetTime();
    } else {
        mIsFading = false;
        SetInteractionEnabled(true);
    }
}

// Layers without an answer to this question aren't seen.
void Quiz::SetOpacity(float aOpacity) {
    const auto set = [](const Ref<Layer>& layer, float opacity) {
        if (layer && layer->IsActive()) layer->GetCanvasGroup().SetAlpha(opacity);
    };
    set(mQuestionLayer, aOpacity);
    set(mReadButtonLayer, aOpacity);
    for (int i = 0; i < mostAnswers; ++i) {
        set(mAnswerLayers[static_cast<std::size_t>(i)], i < GetChoiceCount() ? aOpacity : 0);
    }
}

void Quiz::SetInteractionEnabled(bool aIsEnabled) {
    for (Layer* button : GetButtons()) button->SetInteractionEnabled(aIsEnabled);
}

void Quiz::Mark(Layer& aAnswer, bool aIsRight) {
    PlaySound(aIsRight ? mAudioGoodAnswer : mAudioBadAnswer);
    aAnswer.PlayAnimation(aIsRight ? mData.animgoodanswer : mData.animbadanswer, 0, 1, false);
    SetColor(aAnswer, aIsRight ? mData.colorgoodanswer : mData.colorwronganswer);
    if (const Template& mark = aIsRight ? mRightTemplate : mWrongTemplate) {
        mMark = &SceneObject::Copy(mark, &aAnswer.GetObject());
    }
}

void Quiz::SetColor(Layer& aAnswer, Color aColor) {
    if (auto* button = dynamic_cast<ButtonLayer*>(&aAnswer)) {
        // The three states take the same colour, so that it stays whichever of them the button is
        // in.
        for (const auto state : buttonStates) button->SetStateColor(state, aColor);
    } else if (auto* text = dynamic_cast<TextLayer*>(&aAnswer)) {
        if (text->IsBackgroundVisible()) text->SetBackgroundColor(aColor);
    } else if (auto* image = dynamic_cast<ImageLayer*>(&aAnswer)) {
        image->SetColor(aColor);
    } else {
        LogInfo("Can't color the selected answer, wrong layer type!");
    }
}

void Quiz::TakeMarksOff() {
    if (mMark) mMark->Destroy();
    for (const auto& answer : mAnswerLayers) {
        if (auto button = answer.As<ButtonLayer>()) {
            for (const auto state : buttonStates) button->ResetStateColor(state);
        }
    }
    // The colours come from the layer's own variables, so SetColor needn't remember what it
    // changed. Buttons have no case here, as the loop has reset them.
    if (auto text = mLastSelectedLayer.As<TextLayer>(); text && text->IsBackgroundVisible()) {
        text->SetBackgroundColor(text->GetVariableValue<Color>(VariableType::TextBackgroundColor));
    } else if (auto image = mLastSelectedLayer.As<ImageLayer>()) {
        image->SetColor(image->GetVariableValue<Color>(VariableType::Color));
    }
}

// Results

std::optional<Game::Score> Quiz::GetScore() const {
    // Without questions, min makes this 0 of 0 and not 1 of 0; at index 2 of five questions it is
    // 3 of 5.
    return Score{std::min(mQuestionIndex + 1, GetQuestionCount()), GetQuestionCount()};
}

std::shared_ptr<GamePlayResult> Quiz::GetGamePlayResult() const {
    auto result = std::make_shared<QuizResult>(*Game::GetGamePlayResult());
    result->mNumberOfCorrectAttempts = mNumberOfCorrectAttempts;
    result->mNumberOfWrongAttempts = mNumberOfWrongAttempts;
    result->mNumberOfElements = GetQuestionCount();
    return result;
}
