/*
 * Lays children out in rows in four steps: needed width, widths and x positions, needed height, y
 * positions. Rows aren't stored; GetRows builds them anew from the current sizes of the children.
 * So each step has to set the sizes along its axis before it asks for rows, and the horizontal
 * steps have to come before the vertical ones.
 */
#include "ui/WrapLayout.h"

#include <algorithm>

#include "scene/ComponentType.h"
#include "ui/LayoutPass.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WrapLayout);

void WrapLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields("spacing", mSpacing);
}

void WrapLayout::CalculateLayoutInputHorizontal() {
    float widest = 0;
    float oneRow = 0;
    for (const RectTransform* child : GetChildren()) {
        const float width = LayoutPass::GetNeed(*child, Axis::X).preferred;
        widest = std::max(widest, width);
        // Widths of 100 and 50 with a spacing of 10 make 160; the first child adds no gap.
        oneRow += width + (oneRow > 0 ? mSpacing.x : 0);
    }
    const float padding = GetPaddingAlong(Axis::X);
    // The minimum still holds the widest child at its preferred width, the preferred width holds
    // all of them side by side.
    SetNeed(Axis::X, {widest + padding, oneRow + padding, -1});
}

void WrapLayout::SetLayoutHorizontal() {
    const float available = GetAvailableWidth();
    for (RectTransform* child : GetChildren()) {
        const LayoutNeed need = LayoutPass::GetNeed(*child, Axis::X);
        // With 300 available, a child that prefers 400 gets 300 and one that prefers 120 keeps
        // 120. With 50 available, a minimum of 80 wins and the child sticks out.
        LayoutPass::Resize(*child, Axis::X, std::clamp(available, need.minimum, need.preferred));
    }
    for (const Row& row : GetRows()) {
        float start = GetStart(Axis::X, row.size.x);
        for (RectTransform* child : row.children) {
            LayoutPass::Place(*child, Axis::X, start);
            start += child->GetWidth() + mSpacing.x;
        }
    }
}

void WrapLayout::CalculateLayoutInputVertical() {
    for (RectTransform* child : GetChildren()) {
        // Heights are set before GetRows below, because the height of a row is that of its tallest
        // child.
        LayoutPass::Resize(*child, Axis::Y, LayoutPass::GetNeed(*child, Axis::Y).preferred);
    }
    const float height = GetHeight(GetRows()) + GetPaddingAlong(Axis::Y);
    SetNeed(Axis::Y, {height, height, -1});
}

void WrapLayout::SetLayoutVertical() {
    const auto rows = GetRows();
    float start = GetStart(Axis::Y, GetHeight(rows));
    for (const Row& row : rows) {
        for (RectTransform* child : row.children) {
            // What the child leaves free in its row is shared out by the alignment: a height of 30
            // in a row of 50 with an alignment of 0.5 moves it by 10.
            const float left = row.size.y - child->GetHeight();
            LayoutPass::Place(*child, Axis::Y, start + left * GetAlignAlong(Axis::Y));
        }
        start += row.size.y + mSpacing.y;
    }
}

float WrapLayout::GetAvailableWidth() const {
    // Without this slack, children that fill the width exactly could wrap because of a rounding
    // error in the sum.
    constexpr float rounding = 0.001f;
    return GetRect().GetWidth() - GetPaddingAlong(Axis::X) + rounding;
}

std::vector<WrapLayout::Row> WrapLayout::GetRows() const {
    const float available = GetAvailableWidth();
    std::vector<Row> rows;
    for (RectTransform* child : GetChildren()) {
        const Vec2 size = child->GetSize();
        // The first child opens a row whatever its width, so no row is empty. With 100 available
        // and a spacing of 10, 60 and 30 share a row, 60 and 40 don't.
        if (rows.empty() || rows.back().size.x + mSpacing.x + size.x > available) {
            rows.push_back({{child}, size});
        } else {
            Row& row = rows.back();
            // Putting later children in front keeps the list ordered from the left, so the placing
            // code needs no case for the direction.
            row.children.insert(mIsRightToLeft ? row.children.begin() : row.children.end(), child);
            row.size = {row.size.x + mSpacing.x + size.x, std::max(row.size.y, size.y)};
        }
    }
    return rows;
}

float WrapLayout::GetHeight(const std::vector<Row>& rows) const {
    // The size is unsigned, so subtracting 1 from an empty list would wrap around to a huge
    // number.
    float height = rows.empty() ? 0 : mSpacing.y * static_cast<float>(rows.size() - 1);
    for (const Row& row : rows) height += row.size.y;
    return height;
}
