#pragma once

#include "screens/framework/lists/PagingPresenter.h"

// Reveals more items when the end of the scrolled content comes near or, without `content` and `scrollRect`,
// when its button is touched. Its object stays behind the items.
class MoreItemPresenter : public PagingPresenter {
public:
    Ref<RectTransform> scrollRect;  // the viewport
    Ref<RectTransform> content;
    bool horizontal = true;
    float verticalTolerance = -1;  // what counts as near; -1 for 0.4 viewports
    Ref<SceneObject> moreButton;

    MoreItemPresenter() : PagingPresenter(8, 4) {}
    void Describe(Fields& f) override;

    void InitItems() override;
    void LoadMoreItem();

protected:
    void OnFrame() override;

private:
    bool FollowsScrolling() const { return content && scrollRect; }
    bool IsEndNear() const;
    void TrailItems();
};
