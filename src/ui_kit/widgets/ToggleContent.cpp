/*
 * Both buttons, the scene operations and OnEnable end in Show, which switches the content, starts
 * a routine that rebuilds the layout, and swaps the buttons. OnEnable applies mStartVisible each
 * time, so a choice made by the reader does not outlast a disable.
 */
#include "ui_kit/widgets/ToggleContent.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/Layout.h"

REGISTER_COMPONENT(ToggleContent);

void ToggleContent::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("layoutTransform", mLayoutTransform)("content", mContent);
    fields("buttonShow", mButtonShow)("buttonHide", mButtonHide)("toggleButtons", mToggleButtons);
    fields("startVisible", mStartVisible)("resetOnDisable", mResetOnDisable);
    fields.Operation("OnShow", &ToggleContent::OnShow).Operation("OnHide", &ToggleContent::OnHide);
}

void ToggleContent::OnStart() {
    if (mButtonShow) mButtonShow->onClick.Add(this, &ToggleContent::OnShow);
    if (mButtonHide) mButtonHide->onClick.Add(this, &ToggleContent::OnHide);
}

void ToggleContent::OnDisable() {
    if (mResetOnDisable) OnHide();
}

void ToggleContent::Show(bool isShown) {
    if (mContent) mContent->SetActive(isShown);
    // The content is switched first, so the rebuild measures its new state.
    if (mLayoutTransform && GetObject().IsActiveInTree()) StartRoutine(ERebuildLayout());
    // Without mToggleButtons both buttons keep the state they had.
    if (!mToggleButtons) return;
    if (mButtonShow) mButtonShow->GetObject().SetActive(!isShown);
    if (mButtonHide) mButtonHide->GetObject().SetActive(isShown);
}

// Twice: what was shown fills itself in its first frame.
Routine ToggleContent::ERebuildLayout() {
    for (int frame = 0; frame < 2; ++frame) {
        co_await EndOfFrame();
        // Read anew after each wait, since SetLayoutTransform may have changed it.
        if (mLayoutTransform) Layout::Rebuild(*mLayoutTransform);
    }
}
