/*
 * Holds what groups share: padding, alignment and the place where the children begin.
 */
#include "ui/LayoutGroup.h"

#include "base/MarginsForm.h"
#include "scene/SceneObject.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

void LayoutGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("padding", mPadding)("align", mAlign);
}

float LayoutGroup::GetPaddingAlong(Axis axis) const {
    return axis == Axis::X ? mPadding.left + mPadding.right : mPadding.top + mPadding.bottom;
}

// Reads the alignment as a cell of a grid, three to a row: value 5 is column 2 and row 1, which
// gives 1 across and 0.5 down.
float LayoutGroup::GetAlignAlong(Axis axis) const {
    const int place = static_cast<int>(mAlign);
    return static_cast<float>(axis == Axis::X ? place % 3 : place / 3) / 2;
}

// With a size of 100, padding of 10 on both sides and children taking 40, 40 is left over;
// centred, they begin at 10 + 20 = 30.
float LayoutGroup::GetStart(Axis axis, float space) const {
    const float left = Along(GetRect().GetSize(), axis) - GetPaddingAlong(axis) - space;
    return (axis == Axis::X ? mPadding.left : mPadding.top) + left * GetAlignAlong(axis);
}

void LayoutGroup::OnFieldsSet() { Layout::SetDirty(GetRect()); }

Component* LayoutGroup::FindFirst() const { return GetObject().Get<LayoutGroup>(); }
