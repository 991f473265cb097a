/*
 * Adjusts a plain grid in two places: the height it asks for and the column of each item in the
 * odd rows.
 */
#include "ui_kit/grids/GridLayoutForPlaylist.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(GridLayoutForPlaylist);

void GridLayoutForPlaylist::CalculateLayoutInputVertical() {
    GridLayout::CalculateLayoutInputVertical();
    const float height = GetParentHeight();
    // Compares with the need that the base class has just worked out, so the base call must come
    // first.
    if (height > GetNeed(Axis::Y).minimum) SetNeed(Axis::Y, {height, height, -1});
}

Vec2 GridLayoutForPlaylist::FindCell(const Cells& cells, int index) const {
    Vec2 cell = GridLayout::FindCell(cells, index);
    // Rows count from 0. With four per line, index 5 is in row 1, so a column of 1 becomes 3 - 1 =
    // 2.
    const bool runsBack = GetStartAxis() == StartAxis::Horizontal && index / cells.perLine % 2 == 1;
    if (runsBack) cell.x = static_cast<float>(cells.perLine - 1) - cell.x;
    return cell;
}

float GridLayoutForPlaylist::GetParentHeight() const {
    const SceneObject* parent = GetObject().GetParent();
    const bool isFixed = parent && !parent->Get<LayoutGroup>();  // else it is as high as the path has made it
    return isFixed ? parent->GetRect().GetHeight() : 0;
}
