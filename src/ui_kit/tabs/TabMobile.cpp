/*
 * Shows the selected tab in the phone menu and opens or closes that menu. The tab set's event
 * drives `SelectTab`, which updates labels, marks and titles together. Panel and menu button are
 * separate animations, kept in step by opening and closing both through the same methods.
 */
#include "ui_kit/tabs/TabMobile.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/TabHandler.h"
#include "ui/Graphic.h"
#include "ui_kit/tabs/TabMobilePanel.h"

REGISTER_COMPONENT(TabMobile);

void TabMobile::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("tabHandler", mTabHandler)("menuPanel", mMenuPanel)("hamburger", mHamburger);
    fields("buttonTexts", mButtonTexts)("selectedColor", mSelectedColor)("unselectedColor", mUnselectedColor);
    fields("buttonMarks", mButtonMarks)("tabTitles", mTabTitles);
    fields.Operation("SelectTab", &TabMobile::SelectTab)
        .Operation("OpenMenu", &TabMobile::OpenMenu)
        .Operation("CloseMenu", &TabMobile::CloseMenu)
        .Operation("SwapMenu", &TabMobile::SwapMenu);
}

void TabMobile::OnStart() {
    if (!mTabHandler) return;
    // Later changes come through the event; the tab shown now is fetched below.
    mTabHandler->mOnShowTab.Add(this, &TabMobile::SelectTab);
    CloseMenu();
    SelectTab(mTabHandler->GetTabIndex());
}

// The lists may differ in length and have empty entries, since each is walked by itself. An index
// outside a list, such as -1, selects nothing there: `std::cmp_equal` compares by value, without
// turning -1 into a large unsigned number.
void TabMobile::SelectTab(int index) {
    for (std::size_t i = 0; i < mButtonTexts.size(); ++i) {
        if (mButtonTexts[i])
            mButtonTexts[i]->SetColor(std::cmp_equal(i, index) ? mSelectedColor : mUnselectedColor);
    }
    for (const auto* objects : {&mButtonMarks, &mTabTitles}) {
        for (std::size_t i = 0; i < objects->size(); ++i) {
            if (const auto& object = (*objects)[i]) object->SetActive(std::cmp_equal(i, index));
        }
    }
}

void TabMobile::OpenMenu() {
    if (mMenuPanel) mMenuPanel->Open();
    if (mHamburger) mHamburger->Open();
}

void TabMobile::CloseMenu() {
    if (mMenuPanel) mMenuPanel->Close();
    if (mHamburger) mHamburger->Close();
}

void TabMobile::SwapMenu() {
    // The panel's state decides for both; without a panel nothing happens.
    if (mMenuPanel) mMenuPanel->IsOpened() ? CloseMenu() : OpenMenu();
}
