/*
 * Alternates between two kinds of frame: one with an empty queue reveals the next batch and queues
 * it, the others refresh one queued item each.
 */
#include "screens/framework/lists/ImageStackListPresenter.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(ImageStackListPresenter);

void ImageStackListPresenter::InitItems() {
    // Items of the former list mustn't be refreshed for the new one.
    mUnrefreshed.clear();
    PagingPresenter::InitItems();
}

void ImageStackListPresenter::OnFrame() {
    if (mUnrefreshed.empty()) {
        for (const auto& item : RevealBatch()) mUnrefreshed.push_back(item);
        return;
    }
    const Ref<ListItemPresenter> item = mUnrefreshed.front();
    mUnrefreshed.pop_front();
    if (item) Refresh(*item);
}
