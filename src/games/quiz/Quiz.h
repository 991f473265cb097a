#pragma once

#include <array>
#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"
#include "games/quiz/QuizData.h"
#include "scene/Template.h"

class AudioEffect;
class Layer;
struct Sprite;

// Questions with up to four answers to choose from. Layers of the page show them, and only the first answer
// to a question counts.
class Quiz : public Game {
public:
    using Data = QuizData;
    using Question = QuizData::Question;
    struct Answer {
        bool iscorrect = false;
        std::string question;
        int answerindex = 0;
        std::string useranswer;
        std::string correctanswer;
        std::shared_ptr<Sprite> userPicture;  // of an answer without a text
        std::shared_ptr<Sprite> correctPicture;
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Reset() override;
    void Play() override;
    void Stop() override;
    void Resume() override;
    void GameOver(bool aVictory) override;

    bool HasScore() const override { return true; }
    std::optional<Score> GetScore() const override;  // which question it is, whatever the answers were
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;
    const std::vector<Answer>& GetAnswers() const { return mAnswers; }

protected:
    void OnPageLoaded() override { LoadQuestion(0, false); }  // which has shown all layers
    void OnFrame() override;

private:
    void LoadQuestion(int aIndex, bool aRead);
    void ReadQuestion();
    void ShowNextQuestion();
    void OnReadButtonClick(Layer*) { ReadQuestion(); }
    void OnAnswerClick(Layer* aAnswer);

    void Fade();
    void SetOpacity(float aOpacity);
    void SetInteractionEnabled(bool aIsEnabled);
    void Mark(Layer& aAnswer, bool aIsRight);
    void SetColor(Layer& aAnswer, Color aColor);
    void TakeMarksOff();
    std::vector<Layer*> GetButtons() const;  // all that take touches
    int GetQuestionCount() const { return static_cast<int>(mData.questions.size()); }
    int GetChoiceCount() const;
    std::shared_ptr<Sprite> GetPicture(int aAnswer) const;

    static constexpr int mostAnswers = 4;

    Data mData;
    Ref<Layer> mQuestionLayer;
    Ref<Layer> mReadButtonLayer;
    std::array<Ref<Layer>, mostAnswers> mAnswerLayers;
    Ref<Layer> mLastSelectedLayer;
    Ref<SceneObject> mMark;  // on that answer
    int mQuestionIndex = 0;
    std::vector<Answer> mAnswers;
    std::vector<Ref<AudioEffect>> mAudioQuestions;
    Ref<AudioEffect> mAudioGoodAnswer;
    Ref<AudioEffect> mAudioBadAnswer;
    bool mIsFading = false;
    bool mIsFadingOut = false;
    float mFadeStart = 0;  // on the page's clock
    float mFadeTime = 0.5f;
    Template mRightTemplate;  // a mark that goes by itself
    Template mWrongTemplate;
    Ref<SceneObject> mJustBegun;  // covers the page for a moment
    // Of all plays of this page, since children often start again.
    int mNumberOfWrongAttempts = 0;
    int mNumberOfCorrectAttempts = 0;
};
