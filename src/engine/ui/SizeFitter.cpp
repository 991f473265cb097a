/*
 * Sizes its object one axis at a time to the minimum or preferred need that LayoutPass finds; an
 * unconstrained axis keeps its size.
 */
#include "ui/SizeFitter.h"

#include "scene/ComponentType.h"
#include "ui/Layout.h"
#include "ui/LayoutPass.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(SizeFitter);

void SizeFitter::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("horizontalFit", mHorizontalFit)("verticalFit", mVerticalFit);
}

// Only marks the layout as dirty; the resizing itself is done in Apply.
void SizeFitter::OnFieldsSet() { Layout::SetDirty(GetRect()); }

void SizeFitter::Apply(Axis axis) {
    const Fit fit = axis == Axis::X ? mHorizontalFit : mVerticalFit;
    if (fit == Fit::Unconstrained) return;
    const LayoutNeed need = LayoutPass::GetNeed(GetRect(), axis);
    LayoutPass::Resize(GetRect(), axis, fit == Fit::Minimum ? need.minimum : need.preferred);
}
