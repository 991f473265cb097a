/*
 * Shows one child's name as a tab and reports the child's id when it is chosen. The name goes to
 * both looks, and SetSelected switches between them without raising the event, so the owner can
 * mark a tab without setting off a selection.
 */
#include "dashboard/screen/ChildTab.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"

REGISTER_COMPONENT(ChildTab);

void ChildTab::Describe(Fields& f) {
    Component::Describe(f);
    f("textNameActive", mTextNameActive)("textNameInactive", mTextNameInactive);
    f("rootActive", mRootActive)("rootInactive", mRootInactive)("buttonSelect", mButtonSelect);
}

void ChildTab::OnCreate() {
    if (mButtonSelect) mButtonSelect->onClick.Add(this, &ChildTab::Select);
}

void ChildTab::SetChild(const std::string& id, const std::string& name) {
    mChildId = id;
    mTextNameActive->SetText(name);
    mTextNameInactive->SetText(name);
}

void ChildTab::SetSelected(bool isSelected) {
    mIsSelected = isSelected;
    mRootActive->SetActive(isSelected);
    mRootInactive->SetActive(!isSelected);
}

void ChildTab::Select() {
    // A tap on the selected tab raises no event.
    if (mIsSelected) return;
    // Marked before the event, so that listeners already find the tab selected.
    SetSelected(true);
    EventSelected(mChildId);
}
