/*
 * Lets the player turn up two cards at a time and keeps those that belong together. AddPair makes
 * the cards of a pair each other's interaction target, and that link is what OnCardFrontVisible
 * compares. mInteractedLayers holds the cards of the current try: OnCardClicked fills it, a match
 * empties it at once, and OnFrame empties it after a mismatch. Found cards are marked on the cards
 * themselves, and CheckForGameEnd counts these marks.
 */
#include "games/memory/MemoryGame.h"

#include "base/Clock.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/CardLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(MemoryGame);

namespace {

// How long two cards that don't match stay up, counted from the last one that reached its front.
constexpr float flipBackDelay = 1;  // seconds

}  // namespace

void MemoryGame::Data::Describe(Fields& fields) {
    fields("pairs", pairs)("effectflip", effectflip)("effectsuccess", effectsuccess)("effectfailed",
                                                                                     effectfailed);
}

void MemoryGame::Pair::Describe(Fields& fields) { fields("layer1", layer1)("layer2", layer2); }

// Loading

void MemoryGame::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Game::Load(aPage, aData, aTypeId);
    const auto data = ReadGameData<Data>(aData);
    if (!data) return;
    for (const Pair& pair : data->pairs) AddPair(pair);
    mEffectFlipCard = aPage->GetAudioEffect(data->effectflip);
    mEffectPairFound = aPage->GetAudioEffect(data->effectsuccess);
    mEffectFailed = aPage->GetAudioEffect(data->effectfailed);
    OnScoreChanged();
}

void MemoryGame::AddPair(const Pair& aPair) {
    // A layer that is missing or isn't a card gives null here, and the whole pair is left out.
    auto* first = dynamic_cast<CardLayer*>(mPage->GetLayer(aPair.layer1));
    auto* second = dynamic_cast<CardLayer*>(mPage->GetLayer(aPair.layer2));
    // A card of two pairs could be found with one of them only.
    const auto isFree = [this](const CardLayer* card) {
        return card && std::find(mItems.begin(), mItems.end(), card) == mItems.end();
    };
    if (!isFree(first) || !isFree(second) || first == second) return;
    for (CardLayer* card : {first, second}) {
        card->SetInteractionType(Layer::InteractType::Press);
        card->SetInteractionLimit(0);
        card->EventPressed.Add(this, &MemoryGame::OnCardClicked);
        card->EventFlippedToFront.Add(this, &MemoryGame::OnCardFrontVisible);
        mItems.emplace_back(card);
    }
    first->SetInteractionTarget(second);
    second->SetInteractionTarget(first);
}

// Playing

// Whenever the page plays, its cards turn their backs up.
void MemoryGame::Play() {
    Game::Play();
    ForgetCards();
}

// The marks on the cards go together with the score, or cards found earlier would refuse to be
// turned.
void MemoryGame::ForgetCards() {
    for (const auto& card : mItems) card->SetInteractSuccessful(false);
    mInteractedLayers.clear();
    mScore = 0;
    OnScoreChanged();
}

void MemoryGame::Stop() {
    for (const auto& card : mItems) card->ResetTransform();
    ForgetCards();
    Game::Stop();
}

void MemoryGame::OnCardClicked(Layer* aCard) {
    auto& card = dynamic_cast<CardLayer&>(*aCard);
    // Two cards are the limit, so after a mismatch nothing can be turned until OnFrame has emptied
    // the list.
    if (mInteractedLayers.size() >= 2 || card.IsInteractSuccessful() || !card.IsBackVisible()) return;
    // A card that has just begun to turn may still show its back. A second press must not enter it
    // twice and make it its own partner.
    if (std::find(mInteractedLayers.begin(), mInteractedLayers.end(), &card) != mInteractedLayers.end())
        return;
    card.FlipCard();
    PlaySound(mEffectFlipCard);
    mInteractedLayers.emplace_back(&card);
}

void MemoryGame::OnCardFrontVisible(Layer*) {
    mLastFlipTime = Clock::GetTime();
    if (mInteractedLayers.size() < 2) return;
    CardLayer& first = *mInteractedLayers[0];
    CardLayer& second = *mInteractedLayers[1];
    // The second card can be pressed while the first is still turning, so the try is judged by
    // whichever gets up last.
    if (!first.IsFrontVisible() || !second.IsFrontVisible()) return;

    const bool isPair = first.GetInteractionTarget() == &second;
    first.SetInteractSuccessful(isPair);
    second.SetInteractSuccessful(isPair);
    AddTouchEvent(mSuccessCount, GetPairCount(), isPair);
    PlaySound(isPair ? mEffectPairFound : mEffectFailed);
    // A mismatch stays in the list, which is how OnFrame finds the cards to turn back.
    if (!isPair) return;
    ++mSuccessCount;
    mInteractedLayers.clear();
    CheckForGameEnd();
}

// Two that don't match turn back.
void MemoryGame::OnFrame() {
    Game::OnFrame();
    // If the last card came up at 5.0, both turn back in the first frame after 6.0.
    if (mInteractedLayers.size() < 2 || Clock::GetTime() <= mLastFlipTime + flipBackDelay) return;
    // The time alone isn't enough: with the first card up for long and the second just pressed,
    // the second would be turned back before it was seen.
    const bool areUp = std::all_of(mInteractedLayers.begin(), mInteractedLayers.end(),
                                   [](auto& card) { return card->IsFrontVisible(); });
    if (!areUp) return;
    // The list is emptied before the cards turn, so new ones can be pressed from now on.
    for (const auto& card : std::exchange(mInteractedLayers, {})) card->FlipCard();
}

void MemoryGame::CheckForGameEnd() {
    const auto found =
        std::count_if(mItems.begin(), mItems.end(), [](auto& card) { return card->IsInteractSuccessful(); });
    // Both cards of a pair are marked, so 4 marked cards are 2 found pairs.
    mScore = static_cast<int>(found / 2);
    OnScoreChanged();
    if (mScore >= GetPairCount()) GameOver(true);
}

// Results

std::optional<Game::Score> MemoryGame::GetScore() const { return Score{mScore, GetPairCount()}; }

std::shared_ptr<GamePlayResult> MemoryGame::GetGamePlayResult() const {
    return std::make_shared<MemoryGameResult>(*Game::GetGamePlayResult());
}
