#include "book_runtime/player/Book.h"
#include "book_runtime/player/BookSettings.h"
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
        if (mTextCorrectAnswers) ShowScoreLabel(*mTextCorrectAnswers);
    }

protected:
    void OnHidden() override {
        if (BookSettings::GetTurnPage() && Book::Instance) Book::Instance->ShowNextPage();
    }

private:
    Ref<Text> mTextCorrectAnswers;
};

REGISTER_COMPONENT(GameResultQuizEx);
