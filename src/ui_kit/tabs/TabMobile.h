#pragma once

#include "scene/Component.h"

class Graphic;
class TabHandler;
class TabMobileHamburger;
class TabMobilePanel;

// The tabs of a screen on phones: a menu behind a button, in which the label of the shown tab is coloured.
class TabMobile : public Component {
public:
    void Describe(Fields& fields) override;

    void SelectTab(int index);
    void OpenMenu();
    void CloseMenu();
    void SwapMenu();

protected:
    void OnStart() override;

private:
    Ref<TabHandler> mTabHandler;
    std::vector<Ref<Graphic>> mButtonTexts;      // in the order of the tabs
    std::vector<Ref<SceneObject>> mButtonMarks;  // the same; only that of the shown tab is seen
    std::vector<Ref<SceneObject>> mTabTitles;    // the same, on the menu's button
    Color mSelectedColor;
    Color mUnselectedColor;
    Ref<TabMobilePanel> mMenuPanel;
    Ref<TabMobileHamburger> mHamburger;
};
