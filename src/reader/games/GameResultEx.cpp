#include "book_runtime/player/BookSettings.h"
#include "games/listening/Listening.h"
#include "reader/controls/BookController.h"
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
        if (const auto* listening = dynamic_cast<const Listening*>(aPage->GetGame()))
            mTextHeader->SetText(mTextHeader->GetText() + " " + listening->GetScoreText());
        if (mTextCorrectAnswers) ShowScoreLabel(*mTextCorrectAnswers);
    }

protected:
    // As by the arrow, which passes over what this reader doesn't record.
    void OnHidden() override {
        if (BookSettings::GetTurnPage() && BookController::Instance)
            BookController::Instance->OnNextClicked();
    }

private:
    Ref<Text> mTextCorrectAnswers;
};

REGISTER_COMPONENT(GameResultEx);
