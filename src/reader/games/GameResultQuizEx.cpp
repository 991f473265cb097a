/*
 * Puts the score label on the quiz window, and lets the book go on once the closing animation has
 * ended.
 */
#include "book_runtime/player/Book.h"
#include "reader/games/GameResultQuiz.h"
#include "scene/ComponentType.h"
#include "text/Text.h"

// The book screen's window for a quiz.
class GameResultQuizEx : public GameResultQuiz {
public:
    void Describe(Fields& fields) override {
        GameResultQuiz::Describe(fields);
        fields("textCorrectAnswers", mTextCorrectAnswers);
    }

    void Load(Page* aPage) override {
        GameResultQuiz::Load(aPage);
        // Comes after the base's Load, which stores the page whose reading direction the label
        // needs.
        if (mTextCorrectAnswers) ShowScoreLabel(*mTextCorrectAnswers);
    }

protected:
    void OnHidden() override {
        if (Book::Instance) Book::Instance->GoOnAfterGame();
    }

private:
    Ref<Text> mTextCorrectAnswers;
};

REGISTER_COMPONENT(GameResultQuizEx);
