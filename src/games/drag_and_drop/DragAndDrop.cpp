/*
 * Turns a page's game data into pairs of picture and place for DragGame, and decides when the play
 * is complete. Load reads the data into mData, adds a pair for each item and looks up the layer
 * that ends the play; the later calls build on that.
 */
#include "games/drag_and_drop/DragAndDrop.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(DragAndDrop);

void DragAndDrop::Item::Describe(Fields& fields) {
    fields("source", source)("target", target)("toshow", toshow);
}

void DragAndDrop::Data::Describe(Fields& fields) {
    fields("items", items)("lastlayer", lastlayer)("usecounter", usecounter);
    fields("successeffect", successeffect)("failedeffect", failedeffect)("successaction", successaction);
}

void DragAndDrop::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    DragGame::Load(aPage, aData, aTypeId);
    mData = ReadGameData<Data>(aData);
    if (!mData) return;
    for (const Item& item : mData->items) AddPair(item.source, item.target, item.toshow);
    mLayerLast = aPage->GetLayer(mData->lastlayer);
    FindSounds(mData->successeffect, mData->failedeffect);
}

void DragAndDrop::PutAway(Layer& aItem) { HideAfterSuccess(mData->successaction, aItem); }

// Where nothing is counted, only the last layer can end the play.
bool DragAndDrop::IsComplete(const Layer& aLastItem) const {
    // When the page has no such layer, mLayerLast is none and equals no placed item, so the count
    // alone can end the play.
    return mLayerLast.Get() == &aLastItem || (mData->usecounter && DragGame::IsComplete(aLastItem));
}

std::optional<Game::Score> DragAndDrop::GetScore() const {
    return mData && !mData->usecounter ? Score{0, GetItemCount()} : DragGame::GetScore();
}

std::shared_ptr<GamePlayResult> DragAndDrop::GetGamePlayResult() const {
    return CreateResult<DragAndDropResult>(GetDataItemCount());
}
