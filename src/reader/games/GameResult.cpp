/*
 * Shows how the page's game went. Load settles on one of three ratings, and the decorations,
 * header words, sound and score follow from it. The sound waits in mEffect until the window is
 * enabled, so Load belongs before that. Closing has two steps: Hide starts the animation and
 * raises EventClosed at once, while OnFrame waits for the animator's state "hidden" before it
 * switches the object off and calls OnHidden.
 */
#include "reader/games/GameResult.h"

#include "base/Base64.h"
#include "base/Logging.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/AudioEffect.h"
#include "reader/games/GameText.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "ui/Button.h"

REGISTER_COMPONENT(GameResult);

namespace {

// Presentation forms in the order in which they are seen, which editors would turn around.
constexpr const char* correctAnswersInArabic = "Ou+6lO+6pO+7tO+6pO+6vO+7n++6jSDvupXvuo7vupHvuo7vup/vu7nvuo0=";

struct Message {
    std::string text;
    std::string effect;
};

Message GetMessage(const Xml::Page& page, Game::Rating rating) {
    if (rating == Game::Rating::Good) return {page.GameResultGood(), page.gamefxgood};
    if (rating == Game::Rating::Average) return {page.GameResultOkay(), page.gamefxokay};
    return {page.GameResultBad(), page.gamefxbad};
}

}  // namespace

void GameResult::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("buttonClose", mButtonClose)("textHeader", mTextHeader);
    fields("scoreRoot", mScoreRoot)("textResult", mTextResult);
    fields("objectsGood", mObjectsGood)("objectsAverage", mObjectsAverage)("objectsBad", mObjectsBad);
}

void GameResult::OnCreate() {
    mAnimator = GetObject().Get<Animator>();
    if (mButtonClose) mButtonClose->onClick.Add(this, &GameResult::Hide);
}

void GameResult::Load(Page* aPage) {
    mPage = aPage;
    const Game* game = aPage->GetGame();
    if (!game) return LogError("No game found!");

    // A lost game counts as Bad whatever UserRating holds: a defeat rated Good still gets the bad
    // words, sound and decorations.
    const Game::Rating rating = game->WasVictorious() ? game->UserRating : Game::Rating::Bad;
    Parts::Show(mObjectsGood, rating == Game::Rating::Good);
    Parts::Show(mObjectsAverage, rating == Game::Rating::Average);
    Parts::Show(mObjectsBad, rating == Game::Rating::Bad);
    const Message message = GetMessage(*aPage->GetData(), rating);
    GameText::Show(mTextHeader, *aPage, message.text);
    mEffect = aPage->GetAudioEffect(message.effect);

    Parts::Show(mScoreRoot, game->HasScore());
    // Emptied when there is no score, so that the text of an earlier Load can't stay.
    mTextResult->SetText(game->HasScore() ? game->GetScoreText() : "");
}

void GameResult::ShowScoreLabel(Text& aLabel) const {
    const bool isRightToLeft = GameText::IsRightToLeft(*mPage);
    GameText::Show(&aLabel, *mPage,
                   isRightToLeft ? *FromBase64(correctAnswersInArabic)
                                 : TranslationManager::GetTranslation("correct_answers"));
    // The order among siblings decides the side: last for a right-to-left page, first otherwise.
    isRightToLeft ? aLabel.GetObject().SetAsLastSibling() : aLabel.GetObject().SetSiblingIndex(0);
}

void GameResult::OnEnable() {
    // A "hide" that is still pending from the last closing would send the window away as soon as
    // it appears.
    mAnimator->ResetTrigger("hide");
    Game::PlaySound(mEffect);
}

void GameResult::Hide() {
    mAnimator->SetTrigger("hide");
    for (const auto* decorations : {&mObjectsGood, &mObjectsAverage, &mObjectsBad})
        Parts::Dismiss(*decorations);
    EventClosed();
}

void GameResult::OnFrame() {
    // Asked in each frame, because the end of the animation is seen only in the animator's state.
    if (mAnimator->GetState() != "hidden") return;
    GetObject().SetActive(false);
    OnHidden();
}
