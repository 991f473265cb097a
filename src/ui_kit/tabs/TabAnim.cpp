/*
 * Keeps the tab items, the ripple and the pointer in step with one number, `mSelectedIndex`.
 * Selecting a tab only stores it; each frame then compares the items and the pointer with it and
 * starts whatever animation is needed.
 */
#include "ui_kit/tabs/TabAnim.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/TabHandler.h"
#include "ui/RectTransform.h"
#include "ui_kit/tabs/TabAnimItem.h"
#include "ui_kit/tabs/TabPointerAnim.h"

REGISTER_COMPONENT(TabAnim);

void TabAnim::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("tabHandler", mTabHandler)("animItems", mAnimItems)("pointer", mPointer)("ripple", mRipple);
    fields("selectedIndex", mSelectedIndex).Operation("SelectTab", &TabAnim::SelectTab);
}

void TabAnim::OnStart() {
    if (mAnimItems.empty()) {
        for (TabAnimItem* item : GetObject().GetAllBelow<TabAnimItem>()) mAnimItems.emplace_back(item);
    }
    if (!mTabHandler) return;
    mTabHandler->mOnShowTab.Add(this, &TabAnim::SelectTab);
    // The tab already shown raised its event before this was subscribed, so it is fetched once.
    SelectTab(mTabHandler->GetTabIndex());
}

void TabAnim::OnFrame() {
    AnimateItems();
    MovePointer();
}

void TabAnim::AnimateItems() {
    int index = 0;
    for (const auto& item : mAnimItems) {
        // The index advances before anything is skipped, so empty entries keep their place among
        // the tabs.
        const bool isSelected = index++ == mSelectedIndex;
        // An item in the wrong state is found again on later frames, so one that is hidden now is
        // put right once it is active.
        if (!item || !item->GetObject().IsActiveInTree() || item->opened == isSelected) continue;
        auto* animator = item->GetObject().Get<Animator>();
        if (!animator) continue;
        animator->Play(isSelected ? "TabOpen" : "TabClose");
        if (isSelected && mRipple) SceneObject::Copy(mRipple, &item->GetObject());
    }
}

void TabAnim::MovePointer() {
    // A running move is finished first; a new selection is followed afterwards.
    if (!mPointer || !mPointer->IsRunning() || mPointer->IsMoving()) return;
    if (mSelectedIndex < 0 || mSelectedIndex >= std::ssize(mAnimItems)) return;
    const auto& item = mAnimItems[static_cast<std::size_t>(mSelectedIndex)];
    if (!item || !item->IsRunning()) return;

    // By way of the screen, so that the two need not have the same parent or anchors.
    const RectTransform& pointer = mPointer->GetRect();
    // The local distance is scaled to the parent's units: 30 at scale 2 is 60, so a pointer at 100
    // is sent to 160.
    const float way = pointer.ToLocal(item->GetRect().GetPosition()).x * pointer.GetScale().x;
    constexpr float unseen = 0.05f;
    // Without this tolerance, tiny rounding differences could start move after move.
    if (std::abs(way) > unseen) mPointer->MoveToPos(pointer.GetAnchoredPosition().x + way);
}
