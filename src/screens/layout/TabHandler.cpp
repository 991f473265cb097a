/*
 * Keeps a row of toggles and a list of panels on one index. Taps come through `OnToggleClicked`
 * and `ChooseTab`, code may call `ShowTab` directly, and both end in `ShowTab`, which alone
 * changes `mTabIndex` after creation.
 */
#include "screens/layout/TabHandler.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(TabHandler);

void TabHandler::Describe(Fields& f) {
    Component::Describe(f);
    f("toggles", mToggles)("tabs", mTabs)("resetOnEnable", mResetOnEnable)("tabIndex", mTabIndex);
    f("onShowTab", mOnShowTab);
    f.Operation("ShowTab", &TabHandler::ShowTab).Operation("ChooseTab", &TabHandler::ChooseTab);
}

void TabHandler::OnCreate() {
    int index = 0;
    for (const auto& toggle : mToggles) {
        if (toggle) {
            toggle->onValueChanged.Add(*this, [this, index](bool isOn) { OnToggleClicked(index, isOn); });
            // Silently, so that setting up the row does not count as a tap.
            toggle->SetOnSilently(index == mTabIndex);
        }
        // Empty entries are counted too, or later toggles would open the wrong panel.
        ++index;
    }
    ShowPanels();
}

void TabHandler::OnEnable() {
    if (mResetOnEnable) ShowTab(0);
}

void TabHandler::ShowTab(int index) {
    mOnShowTab(index);
    if (mTabs.empty()) return;
    // With three tabs, 5 becomes 2 and -1 becomes 0; an empty entry then falls back to the first.
    index = std::clamp(index, 0, static_cast<int>(mTabs.size()) - 1);
    if (!mTabs[static_cast<std::size_t>(index)]) index = 0;
    if (index == mTabIndex) return;

    // Set before the toggles are switched: if `SetOn` leads back into `ShowTab`, the index is
    // already equal and the call stops there.
    mTabIndex = index;
    for (std::size_t i = 0; i < mToggles.size(); ++i) {
        const bool isOn = std::cmp_equal(i, mTabIndex);
        if (mToggles[i] && mToggles[i]->IsOn() != isOn) mToggles[i]->SetOn(isOn);
    }
    ShowPanels();
}

void TabHandler::ChooseTab(int index) {
    const int before = mTabIndex;
    ShowTab(index);
    if (mTabIndex != before) EventTabChosen(mTabIndex);
}

void TabHandler::OnToggleClicked(int index, bool isOn) {
    if (isOn) return ChooseTab(index);
    // A second tap leaves the tab's toggle on.
    if (index == mTabIndex) mToggles[static_cast<std::size_t>(index)]->SetOnSilently(true);
}

void TabHandler::ShowPanels() {
    for (std::size_t i = 0; i < mTabs.size(); ++i) {
        if (mTabs[i]) mTabs[i]->SetActive(std::cmp_equal(i, mTabIndex));
    }
}
