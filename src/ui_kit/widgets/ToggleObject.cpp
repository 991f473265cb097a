/*
 * Each click flips the target's active state and, if mRefreshLayout is set, rebuilds the layout of
 * mRefreshTarget within the same call.
 */
#include "ui_kit/widgets/ToggleObject.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ToggleObject);

void ToggleObject::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("target", mTarget)("refreshLayout", mRefreshLayout)("refreshTarget", mRefreshTarget);
    fields.Operation("OnClick", &ToggleObject::OnClick);
}

void ToggleObject::OnStart() {
    if (auto* button = GetObject().Get<Button>()) button->onClick.Add(this, &ToggleObject::OnClick);
}

void ToggleObject::OnClick() {
    if (mTarget) mTarget->SetActive(!mTarget->IsActive());
    // Comes after the switch, so that the layout is reckoned with the target's new state.
    if (mRefreshLayout && mRefreshTarget) Layout::Rebuild(*mRefreshTarget);
}
