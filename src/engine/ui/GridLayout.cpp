/*
 * Lays out children in equal cells, in the four steps of a layout pass. The horizontal steps come
 * first, as a flexible grid finds its number of rows from the width it has been given. Sizes are
 * set in both directions each time, but the final places come with the last step, when width and
 * height are both known.
 */
#include "ui/GridLayout.h"

#include <algorithm>

#include "scene/ComponentType.h"
#include "ui/LayoutPass.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(GridLayout);

namespace {

// Rounds up, so a line that is partly filled counts: 7 children in lines of 3 give (7 + 2) / 3 =
// 3. The size must be above 0, which is why callers raise the constraint count to at least 1.
int DivideUp(int count, int size) { return (count + size - 1) / size; }

}  // namespace

void GridLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields("cellSize", mCellSize)("spacing", mSpacing)("startCorner", mStartCorner)("startAxis", mStartAxis);
    fields("constraint", mConstraint)("constraintCount", mConstraintCount);
}

void GridLayout::CalculateLayoutInputHorizontal() {
    const int count = static_cast<int>(GetChildren().size());
    const int fixed = std::max(mConstraintCount, 1);
    int fewest = 1;
    // Prefers a grid that is about square: 7 children have a root of 2.65 and ask for 3 columns,
    // though a flexible grid can do with one.
    int preferred = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))));
    if (mConstraint == Constraint::FixedColumns) fewest = preferred = fixed;
    if (mConstraint == Constraint::FixedRows) fewest = preferred = DivideUp(count, fixed);
    SetNeed(Axis::X, {GetSpace(Axis::X, fewest), GetSpace(Axis::X, preferred), -1});
}

void GridLayout::CalculateLayoutInputVertical() {
    const int count = static_cast<int>(GetChildren().size());
    const int fixed = std::max(mConstraintCount, 1);
    // Holds for fixed rows; the two other constraints replace it.
    int rows = fixed;
    if (mConstraint == Constraint::FixedColumns) rows = DivideUp(count, fixed);
    if (mConstraint == Constraint::Flexible) rows = DivideUp(count, CountFitting(Axis::X));
    SetNeed(Axis::Y, {GetSpace(Axis::Y, rows), GetSpace(Axis::Y, rows), -1});
}

void GridLayout::SetLayoutHorizontal() {
    // The place is provisional, since the cells can depend on a height that isn't settled yet.
    // SetLayoutVertical sets both coordinates again.
    for (RectTransform* child : GetChildren()) SetCell(*child, {});
}

void GridLayout::SetLayoutVertical() {
    const Cells cells = GetCells();
    int index = 0;
    for (RectTransform* child : GetChildren()) {
        // Multiplied per coordinate: with cells of 100 and a spacing of 10, column 2 and row 1 lie
        // 220 and 110 from the start.
        SetCell(*child, cells.start + (mCellSize + mSpacing) * FindCell(cells, index++));
    }
}

Vec2 GridLayout::FindCell(const Cells& cells, int index) const {
    const int line = index / cells.perLine;
    const int place = index % cells.perLine;
    int column = mStartAxis == StartAxis::Horizontal ? place : line;
    int row = mStartAxis == StartAxis::Horizontal ? line : place;
    // Mirrored within the used columns: of three, column 0 becomes 2.
    if (mStartCorner == Corner::UpperRight || mStartCorner == Corner::LowerRight)
        column = cells.columns - 1 - column;
    if (mStartCorner == Corner::LowerLeft || mStartCorner == Corner::LowerRight) row = cells.rows - 1 - row;
    return {static_cast<float>(column), static_cast<float>(row)};
}

GridLayout::Cells GridLayout::GetCells() const {
    // An empty grid is treated as one with a single cell, which keeps the counts below from
    // becoming 0.
    const int count = std::max(static_cast<int>(GetChildren().size()), 1);
    const int fixed = std::max(mConstraintCount, 1);
    int columns = 1;
    int rows = 1;
    switch (mConstraint) {
        case Constraint::Flexible:
            columns = CountFitting(Axis::X);
            rows = CountFitting(Axis::Y);
            break;
        case Constraint::FixedColumns:
            columns = fixed;
            rows = DivideUp(count, fixed);
            break;
        case Constraint::FixedRows:
            columns = DivideUp(count, fixed);
            rows = fixed;
            break;
    }

    Cells cells;
    // Lines keep their full length in perLine, while columns and rows shrink to those in use. Two
    // children in four fixed columns have a perLine of 4 but 2 columns, and are aligned as a block
    // two cells wide.
    if (mStartAxis == StartAxis::Horizontal) {
        cells.perLine = columns;
        cells.columns = std::min(columns, count);
        cells.rows = std::min(rows, DivideUp(count, columns));
    } else {
        cells.perLine = rows;
        cells.rows = std::min(rows, count);
        cells.columns = std::min(columns, DivideUp(count, rows));
    }
    // GetSpace includes the padding, which is taken off again to leave the extent of the cells
    // alone.
    cells.start = {GetStart(Axis::X, GetSpace(Axis::X, cells.columns) - GetPaddingAlong(Axis::X)),
                   GetStart(Axis::Y, GetSpace(Axis::Y, cells.rows) - GetPaddingAlong(Axis::Y))};
    return cells;
}

void GridLayout::SetCell(RectTransform& child, Vec2 start) const {
    for (Axis axis : {Axis::X, Axis::Y}) {
        LayoutPass::Resize(child, axis, Along(mCellSize, axis));
        LayoutPass::Place(child, axis, Along(start, axis));
    }
}

// What so many cells take, padding included.
float GridLayout::GetSpace(Axis axis, int cells) const {
    const float step = Along(mCellSize, axis) + Along(mSpacing, axis);
    // There is one gap fewer than there are cells: three of 100 with a spacing of 10 take 330 - 10
    // = 320, plus padding.
    return GetPaddingAlong(axis) + (cells > 0 ? step * static_cast<float>(cells) - Along(mSpacing, axis) : 0);
}

int GridLayout::CountFitting(Axis axis) const {
    const float step = Along(mCellSize, axis) + Along(mSpacing, axis);
    const int count = std::max(static_cast<int>(GetChildren().size()), 1);
    // Cells that take no room all fit into one line; this also avoids dividing by 0.
    if (step <= 0) return count;
    // One spacing is added because the last cell needs none after it: a width of 320 gives 330 /
    // 110 = 3.
    const float space = Along(GetRect().GetSize(), axis) - GetPaddingAlong(axis) + Along(mSpacing, axis);
    // Keeps a width that arithmetic left a hair too small, such as 319.9999, from losing a column.
    constexpr float rounding = 0.001f;
    const float fitting = std::floor((space + rounding) / step);
    // At least one cell even where the grid is too narrow for it, and no more than there are
    // children.
    return static_cast<int>(std::clamp(fitting, 1.0f, static_cast<float>(count)));
}
