/*
 * Passes requests on to the layout pass; marking is all that a rebuild does, and the work follows
 * when a size is next asked for.
 */
#include "ui/Layout.h"

#include "scene/SceneObject.h"
#include "ui/LayoutPass.h"
#include "ui/RectTransform.h"

void Layout::SetDirty(const RectTransform& rect) { LayoutPass::SetDirty(rect); }

void Layout::Rebuild(const RectTransform& rect) {
    LayoutPass::SetDirty(rect);
    const SceneObject& object = rect.GetObject();
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Rebuild(object.GetChild(i).GetRect());
}

LayoutNeed Layout::GetNeed(const RectTransform& rect, Axis axis) {
    // Called for its effect: groups answer with the needs stored by their last pass, so that pass
    // has to run first.
    rect.GetSize();  // whose layout asks the groups below
    return LayoutPass::GetNeed(rect, axis);
}
