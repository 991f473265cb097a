#pragma once

#include <vector>

#include "scene/Component.h"

class Toggle;

// A row of toggles over panels of which exactly one is shown. Entries of both lists may be empty.
class TabHandler : public Component {
public:
    std::vector<Ref<Toggle>> mToggles;
    std::vector<Ref<SceneObject>> mTabs;
    bool mResetOnEnable = true;  // back to the first tab; a screen that drives the tabs switches it off
    Event<int> mOnShowTab;       // with the index that was asked for, also when nothing changes
    Event<int> EventTabChosen;   // a person has changed to this tab

    void Describe(Fields& f) override;

    int GetTabIndex() const { return mTabIndex; }
    void ShowTab(int index);
    // What a tap on the tab's toggle does.
    void ChooseTab(int index);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void OnToggleClicked(int index, bool isOn);
    void ShowPanels();

    int mTabIndex = 0;
};
