/*
 * Keeps two child objects in opposite states to show whether it is selected. A click raises the
 * event and then selects; deselecting is left to a call of SetSelected from outside.
 */
#include "ui_kit/widgets/SelectableButton.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"

REGISTER_COMPONENT(SelectableButton);

void SelectableButton::Describe(Fields& f) {
    Component::Describe(f);
    f("rootDeselected", mRootDeselected)("rootSelected", mRootSelected);
    f.Value("isSelected", &SelectableButton::IsSelected);
    f.Operation("SetSelected", &SelectableButton::SetSelected);
}

void SelectableButton::OnStart() {
    if (auto* button = GetObject().Get<Button>()) button->onClick.Add(this, &SelectableButton::OnPress);
}

// The active state of the child is the only record of the selection, so without that child this is
// false even after SetSelected(true).
bool SelectableButton::IsSelected() const { return mRootSelected && mRootSelected->IsActive(); }

void SelectableButton::SetSelected(bool isSelected) {
    if (mRootSelected) mRootSelected->SetActive(isSelected);
    if (mRootDeselected) mRootDeselected->SetActive(!isSelected);
}

void SelectableButton::OnPress() {
    // Raised first, so a listener may deselect the whole group, this one included, and the line
    // below still selects it.
    EventClicked(this);
    SetSelected(true);
}
