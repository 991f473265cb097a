/*
 * Adds scroll arrows and a background to the base dropdown. Show connects the new list's scroll
 * view and sizes the background; scrolling then updates the arrows, and OnFrame removes the
 * background once the list is closed.
 */
#include "ui_kit/widgets/LirraDropdown.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(LirraDropdown);

void LirraDropdown::Describe(Fields& f) {
    Dropdown::Describe(f);
    f("background", mBackground).Operation("OnHideClick", &Dropdown::Hide);
}

void LirraDropdown::Show() {
    // A second call while open would add the scroll handler to the same view again.
    if (IsOpen()) return;
    Dropdown::Show();
    // The base may not have opened a list, and the code below needs one.
    if (!IsOpen()) return;
    SetFadeTime(0);
    if (auto* view = GetList()->GetBelow<ScrollView>()) {
        view->onValueChanged.Add(this, &LirraDropdown::OnScrollRectChanged);
        // Sets the arrows for the starting position, before any scrolling.
        OnScrollRectChanged(view->GetNormalizedPosition());
    }
    if (!mBackground) return;
    mBackground->GetObject().SetActive(true);
    mBackground->SetHeight(GetList()->GetRect().GetHeight() + GetRect().GetHeight());
}

void LirraDropdown::OnScrollRectChanged(Vec2 position) {
    if (!IsOpen()) return;
    const ScrollView& view = *GetList()->GetBelow<ScrollView>();
    // Content must exceed the viewport by more than 1, so that rounding doesn't bring up arrows.
    const bool scrolls = view.GetContent()->GetHeight() > view.GetViewport()->GetHeight() + 1;
    // The position runs from 1 at the top to 0 at the bottom; the small margins hide an arrow at
    // its end even if the position isn't exact.
    if (SceneObject* up = GetList()->FindChild("ArrowUp")) up->SetActive(scrolls && position.y < 0.99f);
    if (SceneObject* down = GetList()->FindChild("ArrowDown")) down->SetActive(scrolls && position.y > 0.01f);
}

void LirraDropdown::OnFrame() {
    Dropdown::OnFrame();
    // Polled, so it doesn't matter which way the list was closed.
    if (mBackground && !IsOpen()) mBackground->GetObject().SetActive(false);
}
