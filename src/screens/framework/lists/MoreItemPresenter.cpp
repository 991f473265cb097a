/*
 * Checks the scroll position each frame and reveals another batch once little of the content is
 * left unseen. Without a scroll view, `LoadMoreItem` has to be called from outside, as by the
 * button. Either way the revealed items are refreshed at once, since the screen's own refresh
 * passed them over.
 */
#include "screens/framework/lists/MoreItemPresenter.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(MoreItemPresenter);

void MoreItemPresenter::Describe(Fields& f) {
    PagingPresenter::Describe(f);
    f("scrollRect", scrollRect)("content", content)("horizontal", horizontal);
    f("verticalTolerance", verticalTolerance)("moreButton", moreButton);
    f.Operation("LoadMoreItem", &MoreItemPresenter::LoadMoreItem);
}

void MoreItemPresenter::InitItems() {
    PagingPresenter::InitItems();
    TrailItems();
}

void MoreItemPresenter::LoadMoreItem() {
    const Items revealed = RevealBatch();
    for (const auto& item : revealed) {
        if (item) Refresh(*item);
    }
    if (!revealed.empty()) TrailItems();
}

void MoreItemPresenter::OnFrame() {
    if (FollowsScrolling() && HasHiddenItems() && IsEndNear()) LoadMoreItem();
}

bool MoreItemPresenter::IsEndNear() const {
    const Vec2 view = scrollRect->GetSize();
    const Vec2 scrolled = content->GetAnchoredPosition();
    // Content 2000 wide in a view of 400 counts as near its end once it has moved left by more
    // than 1400, with less than 200 unseen.
    if (horizontal) return content->GetWidth() - 1.5f * view.x < -scrolled.x;
    const float unseen = content->GetHeight() - view.y - scrolled.y;
    return unseen < (verticalTolerance == -1 ? 0.4f * view.y : verticalTolerance);
}

void MoreItemPresenter::TrailItems() {
    if (moreButton && !FollowsScrolling()) moreButton->SetActive(HasHiddenItems());
    GetObject().SetAsLastSibling();
}
