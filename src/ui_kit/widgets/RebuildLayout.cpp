/*
 * Enabling, a mobile refresh or a direct call leads to Rebuild, which starts a routine that does
 * the work at the end of two frames. The first two are opt-in by their flags.
 */
#include "ui_kit/widgets/RebuildLayout.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(RebuildLayout);

void RebuildLayout::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("transform", mTransform)("onEnable", mOnEnable)("onMobileRefresh", mOnMobileRefresh);
    fields.Operation("Rebuild", &RebuildLayout::Rebuild);
}

void RebuildLayout::OnEnable() {
    if (mOnEnable) Rebuild();
}

void RebuildLayout::OnMobileRefresh() {
    if (mOnMobileRefresh && IsRunning()) Rebuild();
}

void RebuildLayout::Rebuild() {
    if (!mTransform) mTransform = &GetRect();
    // The routine is started only on an object that is active together with its parents.
    if (GetObject().IsActiveInTree()) StartRoutine(RebuildTwice());
}

Routine RebuildLayout::RebuildTwice() {
    co_await EndOfFrame();
    // Checked after each wait, as the rectangle may be gone by then.
    if (mTransform) Layout::Rebuild(*mTransform);
    co_await EndOfFrame();
    if (mTransform) Layout::Rebuild(*mTransform);
}
