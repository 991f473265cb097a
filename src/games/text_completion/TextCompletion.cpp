#include "games/text_completion/TextCompletion.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/text/TextLayer.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(TextCompletion);

void TextCompletion::Item::Describe(Fields& fields) { fields("source", source)("target", target); }

void TextCompletion::Data::Describe(Fields& fields) {
    fields("items", items)("successeffect", successeffect)("failedeffect", failedeffect);
    fields("successaction", successaction);
}

void TextCompletion::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    DragGame::Load(aPage, aData, aTypeId);
    mData = ReadGameData<Data>(aData).value_or(Data());
    for (const Item& item : mData.items) AddPair(item.source, item.target);
    FindSounds(mData.successeffect, mData.failedeffect);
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
