#pragma once

#include "ui/LayoutGroup.h"

// Children in cells of one size.
class GridLayout : public LayoutGroup {
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
    enum class StartAxis { Horizontal, Vertical };
    enum class Constraint { Flexible, FixedColumns, FixedRows };  // flexible: as many in a line as fit

    void Describe(Fields& fields) override;

    Vec2 GetCellSize() const { return mCellSize; }
    void SetCellSize(Vec2 size) { Change(mCellSize, size); }
    Vec2 GetSpacing() const { return mSpacing; }
    void SetSpacing(Vec2 spacing) { Change(mSpacing, spacing); }
    void SetStartCorner(Corner corner) { Change(mStartCorner, corner); }  // where the first child stands
    StartAxis GetStartAxis() const { return mStartAxis; }                 // along which the first line runs
    void SetStartAxis(StartAxis axis) { Change(mStartAxis, axis); }
    void SetConstraint(Constraint constraint) { Change(mConstraint, constraint); }
    int GetConstraintCount() const { return mConstraintCount; }
    void SetConstraintCount(int count) { Change(mConstraintCount, count); }

    void CalculateLayoutInputHorizontal() override;
    void SetLayoutHorizontal() override;
    void CalculateLayoutInputVertical() override;
    void SetLayoutVertical() override;

protected:
    // How the children fall into cells at the grid's present size.
    struct Cells {
        int perLine = 1;
        int columns = 1;  // used ones
        int rows = 1;
        Vec2 start;  // of the upper left cell, from the upper left corner of the grid
    };
    Cells GetCells() const;
    // Column and row of a child, counted from the upper left.
    virtual Vec2 FindCell(const Cells& cells, int index) const;

private:
    // Puts a child into the cell whose upper left corner is `start`.
    void SetCell(RectTransform& child, Vec2 start) const;
    float GetSpace(Axis axis, int cells) const;
    int CountFitting(Axis axis) const;

    Vec2 mCellSize{100, 100};
    Vec2 mSpacing;
    Corner mStartCorner = Corner::UpperLeft;
    StartAxis mStartAxis = StartAxis::Horizontal;
    Constraint mConstraint = Constraint::Flexible;
    int mConstraintCount = 2;
};

template <>
struct EnumNames<GridLayout::Corner> {
    static constexpr std::array names{"UpperLeft", "UpperRight", "LowerLeft", "LowerRight"};
};
template <>
struct EnumNames<GridLayout::StartAxis> {
    static constexpr std::array names{"Horizontal", "Vertical"};
};
template <>
struct EnumNames<GridLayout::Constraint> {
    static constexpr std::array names{"Flexible", "FixedColumns", "FixedRows"};
};
