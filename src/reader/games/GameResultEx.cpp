/*
 * Adds two things to the plain result window: a listening game's score behind the header's words,
 * and a label beside the score. When the closing animation has ended, it hands control back to the
 * book, if there is one.
 */
#include "book_runtime/player/Book.h"
#include "games/listening/Listening.h"
#include "reader/games/GameResult.h"
#include "reader/games/GameText.h"
#include "scene/ComponentType.h"

// The book screen's result window. When pages turn by themselves, the next one follows it.
class GameResultEx : public GameResult {
public:
    void Describe(Fields& fields) override {
        GameResult::Describe(fields);
        fields("textCorrectAnswers", mTextCorrectAnswers);
    }

    void Load(Page* aPage) override {
        GameResult::Load(aPage);
        // The base merely logs a missing game; the cast then gives null and the header stays.
        if (const auto* listening = dynamic_cast<const Listening*>(aPage->GetGame()))
            mTextHeader->SetText(mTextHeader->GetText() + " " + listening->GetScoreText());
        if (mTextCorrectAnswers) ShowScoreLabel(*mTextCorrectAnswers);
    }

protected:
    void OnHidden() override {
        if (Book::Instance) Book::Instance->GoOnAfterGame();
    }

private:
    Ref<Text> mTextCorrectAnswers;
};

REGISTER_COMPONENT(GameResultEx);
