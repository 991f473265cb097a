/*
 * Sets up a drag game from pairs of a word and its gap, and lets words that read alike stand in
 * for each other. OnReleased may change the target of a word before the drop, PutAway blends a
 * placed word into the text, and Return brings its background back.
 */
#include "games/text_completion/TextCompletion.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/text/TextLayer.h"
#include "games/common/GameData.h"
#include "games/common/ReadsLike.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(TextCompletion);

void TextCompletion::Item::Describe(Fields& fields) { fields("source", source)("target", target); }

void TextCompletion::Data::Describe(Fields& fields) {
    fields("items", items)("successeffect", successeffect)("failedeffect", failedeffect);
    fields("successaction", successaction);
}

void TextCompletion::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    DragGame::Load(aPage, aData, aTypeId);
    // Data that can't be read leaves a game without pairs.
    mData = ReadGameData<Data>(aData).value_or(Data());
    for (const Item& item : mData.items) AddPair(item.source, item.target);
    for (int i = 0; i < GetItemCount(); ++i)
        GetItem(i)->EventPointerUp.Add(this, &TextCompletion::OnReleased);
    FindSounds(mData.successeffect, mData.failedeffect);
}

// Comes before the drop. A text can have the same word twice, and nobody sees which gap each was made for.
void TextCompletion::OnReleased(Layer* aWord) {
    Layer* ownGap = aWord->GetInteractionTarget();
    if (!aWord->IsInteracting() || aWord->IsAboveLayer(ownGap)) return;
    for (int i = 0; i < GetItemCount(); ++i) {
        Layer* other = GetItem(i);
        // Placed words have filled their gap. aWord itself needs no check: its gap is ownGap,
        // which it isn't above.
        if (!other || other->IsPlaced() || !ReadsLike(*other, *aWord)) continue;
        Layer* gap = other->GetInteractionTarget();
        if (!aWord->IsAboveLayer(gap)) continue;
        // The two exchange gaps, so none gets lost. If "the" made for gap 1 is let go over gap 2,
        // it now belongs to gap 2, and the other "the" to gap 1.
        other->SetInteractionTarget(ownGap);
        return aWord->SetInteractionTarget(gap);
    }
}

// In its gap, a word is part of the text.
void TextCompletion::PutAway(Layer& aItem) {
    if (auto* text = dynamic_cast<TextLayer*>(&aItem)) text->SetBackgroundVisible(false);
    HideAfterSuccess(mData.successaction, aItem);
}

void TextCompletion::Return(Layer& aItem) {
    DragGame::Return(aItem);
    if (auto* text = dynamic_cast<TextLayer*>(&aItem)) text->LoadTextBackground();
}

std::shared_ptr<GamePlayResult> TextCompletion::GetGamePlayResult() const {
    return CreateResult<TextCompletionResult>(GetItemCount());
}
