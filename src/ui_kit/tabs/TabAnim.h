#pragma once

#include "scene/Component.h"
#include "scene/Template.h"

class TabAnimItem;
class TabHandler;
class TabPointerAnim;

// The animated tab bar: opens the item of the tab that a tab set shows, with a ripple, closes the others, and
// sends the pointer after it.
class TabAnim : public Component {
public:
    void Describe(Fields& fields) override;

    void SelectTab(int index) { mSelectedIndex = index; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void AnimateItems();
    void MovePointer();

    Ref<TabHandler> mTabHandler;
    std::vector<Ref<TabAnimItem>> mAnimItems;  // in the order of the tabs; all below it when not set
    Ref<TabPointerAnim> mPointer;
    Template mRipple;
    int mSelectedIndex = 0;
};
