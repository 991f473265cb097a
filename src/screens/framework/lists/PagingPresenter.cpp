/*
 * Holds a count of visible rows and applies it to the items of the list. `InitItems` resets the
 * count and `RevealBatch` raises it; both then go through `UpdatePreventUIRefresh`, which switches
 * the items on or off and returns those that have just come out of hiding. The caller must refresh
 * these itself.
 */
#include "screens/framework/lists/PagingPresenter.h"

#include "scene/SceneObject.h"

void PagingPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("listPresenter", listPresenter)("showItemsFirst", showItemsFirst)("loadMoreItemCount",
                                                                        loadMoreItemCount);
}

void PagingPresenter::OnCreate() {
    if (!listPresenter) listPresenter = GetObject().GetAbove<ListPresenter>();
}

const PresenterPropertyProperty& PagingPresenter::GetSourceProperty() const {
    static const PresenterPropertyProperty none;
    return listPresenter ? listPresenter->field : none;
}

void PagingPresenter::InitItems() {
    mVisibleCount = showItemsFirst;
    UpdatePreventUIRefresh();
}

bool PagingPresenter::HasHiddenItems() const {
    return listPresenter && mVisibleCount < std::ssize(listPresenter->childPresenters);
}

PagingPresenter::Items PagingPresenter::RevealBatch() {
    if (!HasHiddenItems()) return {};
    // The count may pass the number of items: with 10 items, 8 visible and a batch of 4 it becomes
    // 12, and nothing counts as hidden any more.
    mVisibleCount += loadMoreItemCount;
    return UpdatePreventUIRefresh();
}

void PagingPresenter::Refresh(ListItemPresenter& item) {
    for (Presenter* presenter : item.GetObject().GetAllBelow<Presenter>()) presenter->UIRefresh();
}

PagingPresenter::Items PagingPresenter::UpdatePreventUIRefresh() {
    if (!listPresenter) return {};
    Items revealed;
    for (const auto& item : listPresenter->childPresenters) {
        if (!item || item->field.queryMethodName != listPresenter->field.queryMethodName) continue;
        const bool isHidden = item->GetRow() >= mVisibleCount;
        // Tested before the loop below writes the flag anew, while it still tells whether the item
        // was held back until now.
        if (item->preventUIRefresh && !isHidden) revealed.push_back(item);
        for (Presenter* presenter : item->GetObject().GetAllBelow<Presenter>()) {
            presenter->preventUIRefresh = isHidden;
        }
        item->GetObject().SetActive(!isHidden);
    }
    return revealed;
}
