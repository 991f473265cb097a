/*
 * Works out what the canvas groups on an object and its ancestors come to together. The static
 * questions share one climb up the parents, which ends early once a group has settled the answer.
 * Fields set on a running group mark the canvas dirty.
 */
#include "ui/CanvasGroup.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/ObjectParts.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(CanvasGroup);

namespace {

// Starts with the object itself. Without a group on the way the answer is true, so an object is
// opaque, interactable and blocking by default.
template <class Visit>
bool AllAbove(const SceneObject& object, const Visit& visit) {
    for (const SceneObject* each = &object; each; each = each->GetParent()) {
        const CanvasGroup* group = each->GetRect().GetParts().group;
        if (group && !visit(*group)) return false;
    }
    return true;
}

}  // namespace

void CanvasGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("opacity", mAlpha)("interactable", mIsInteractable)("blocksPointers", mIsBlockingPointers);
}

float CanvasGroup::AlphaOf(const SceneObject& object) {
    float alpha = 1;
    // Ends at a product of 0, which further factors can't change. Groups of 0.5 on the object and
    // 0.5 on its parent give 0.25.
    AllAbove(object, [&](const CanvasGroup& group) { return (alpha *= group.mAlpha) > 0; });
    return alpha;
}

bool CanvasGroup::IsInteractable(const SceneObject& object) {
    return AllAbove(object, [](const CanvasGroup& group) { return group.mIsInteractable; });
}

bool CanvasGroup::IsBlockingPointers(const SceneObject& object) {
    return AllAbove(object, [](const CanvasGroup& group) { return group.mIsBlockingPointers; });
}

void CanvasGroup::OnFieldsSet() {
    if (IsRunning()) Canvas::SetDirty();
}
