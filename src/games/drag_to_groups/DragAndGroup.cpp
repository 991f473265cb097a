/*
 * Sorts dragged pictures into two groups, each a line laid over its target layer. Load covers both
 * targets with the lines and adds the items. PutAway moves a placed item from the page into the
 * line of its target, or hides it, and Return takes it back to the page's layer root. As lines and
 * items change parents, Stop has the page order its layers again and OnDestroy destroys the lines
 * itself.
 */
#include "games/drag_to_groups/DragAndGroup.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/Page.h"
#include "content_log/Log.h"
#include "games/common/CoverLayer.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/LineLayout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(DragAndGroup);

void DragAndGroup::Item::Describe(Fields& fields) {
    fields("source", source)("target", target)("toshow", toshow);
}

void DragAndGroup::Data::Describe(Fields& fields) {
    fields("group1", group1)("group2", group2)("layout", layout)("alignment", alignment)("spacing", spacing);
    fields("successeffect", successeffect)("failedeffect", failedeffect);
    fields("hidelayer", hidelayer)("onebyone", onebyone)("items", items);
}

void DragAndGroup::Describe(Fields& fields) {
    DragGame::Describe(fields);
    fields("group1", mGroup1)("group2", mGroup2);
}

// Loading

void DragAndGroup::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    DragGame::Load(aPage, aData, aTypeId);
    mData = ReadGameData<Data>(aData);
    if (!mData) return;
    mTarget1 = aPage->GetLayer(mData->group1);
    mTarget2 = aPage->GetLayer(mData->group2);
    // Both groups are needed: with one missing, no item is added and no sound is looked up, though
    // mData stays set.
    if (!mTarget1 || !mTarget2) return;
    CoverLayer(*mGroup1, *mTarget1);
    CoverLayer(*mGroup2, *mTarget2);
    for (const auto& group : {mGroup1, mGroup2}) SetUpLayout(*group);
    for (const Item& item : mData->items) {
        Layer* layer = aPage->GetLayer(item.source);
        // Target 0 is the first group and any other number the second, so 2 lands there as well.
        // An item whose layer the page lacks is skipped, so an item's index can differ from its
        // place in the data.
        if (layer) AddItem(*layer, item.target == 0 ? *mTarget1 : *mTarget2, aPage->GetLayer(item.toshow));
    }
    FindSounds(mData->successeffect, mData->failedeffect);
}

void DragAndGroup::SetUpLayout(SceneObject& aGroup) const {
    // The cast gives both branches a common type, since a row and a column are different classes
    // that share LineLayout.
    LineLayout& line = mData->layout == 0 ? static_cast<LineLayout&>(aGroup.Add<HorizontalLayout>())
                                          : aGroup.Add<VerticalLayout>();
    line.SetControllingWidth(false);
    line.SetControllingHeight(false);
    line.SetUsingScaleWidth(true);
    line.SetUsingScaleHeight(true);
    line.SetSpacing(mData->spacing);
    line.SetAlign(ToAlign(mData->alignment));
}

// Playing

void DragAndGroup::Begin() {
    if (!mData) Log::Note("DragToGroup.Play(): no items list available!", "");
    for (int i = 0; i < GetItemCount(); ++i) {
        if (mData->onebyone && GetItem(i)) GetItem(i)->SetActive(i == 0);
    }
    HideLayersToShow();
    DragGame::Begin();
}

void DragAndGroup::OnItemDragSuccess(Layer* aItem) {
    DragGame::OnItemDragSuccess(aItem);
    const int next = FindItem(*aItem) + 1;
    // Placing item 0 of three shows item 1; after item 2, `next` is 3 and nothing is left to show.
    if (mData->onebyone && next < GetItemCount() && GetItem(next)) GetItem(next)->SetActive(true);
}

void DragAndGroup::PutAway(Layer& aItem) {
    if (mData->hidelayer) return aItem.SetActive(false);
    const auto& group = aItem.GetInteractionTarget() == mTarget1.Get() ? mGroup1 : mGroup2;
    group->GetRect().SetScale({1, 1});  // or the item would make up for it
    aItem.GetObject().SetParent(*group, true);
    FitOnLayer(*group);
    // It would lie on the middle of its group, where it was dropped; now the line places it.
    aItem.SetEnabled(false);
}

void DragAndGroup::Return(Layer& aItem) {
    aItem.SetEnabled(true);
    // The item has to leave the line before DragGame puts it back, or the line would go on placing
    // it.
    aItem.GetObject().SetParent(mPage->GetLayerRoot(), false);
    DragGame::Return(aItem);
}

void DragAndGroup::Stop() {
    DragGame::Stop();
    if (mPage) mPage->RefreshLayerOrder();
}

std::shared_ptr<GamePlayResult> DragAndGroup::GetGamePlayResult() const {
    return CreateResult<DragAndGroupResult>(GetItemCount());
}

// The lines have gone over to the page.
void DragAndGroup::OnDestroy() {
    DragGame::OnDestroy();
    for (const auto& group : {mGroup1, mGroup2}) {
        if (group) group->Destroy();
    }
}
