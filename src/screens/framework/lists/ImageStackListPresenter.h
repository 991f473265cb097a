#pragma once

#include <deque>

#include "screens/framework/lists/PagingPresenter.h"

// Reveals a whole list by itself, and refreshes one item a frame.
class ImageStackListPresenter : public PagingPresenter {
public:
    ImageStackListPresenter() : PagingPresenter(20, 10) {}

    void InitItems() override;

protected:
    void OnFrame() override;

private:
    std::deque<Ref<ListItemPresenter>> mUnrefreshed;
};
