#pragma once

#include "ui/LayoutGroup.h"

// Children in rows, like words: each gets the size that it needs, and what no longer fits begins a new row.
// One that is wider than a row shrinks to it, down to its minimum.
class WrapLayout : public LayoutGroup {
public:
    void Describe(Fields& fields) override;

    Vec2 GetSpacing() const { return mSpacing; }  // between neighbours, and between rows
    void SetSpacing(Vec2 spacing) { Change(mSpacing, spacing); }

    void SetRightToLeft(bool isRightToLeft) { Change(mIsRightToLeft, isRightToLeft); }

    void CalculateLayoutInputHorizontal() override;
    void SetLayoutHorizontal() override;
    void CalculateLayoutInputVertical() override;
    void SetLayoutVertical() override;

private:
    struct Row {
        std::vector<RectTransform*> children;  // from the left
        Vec2 size;
    };
    float GetAvailableWidth() const;
    std::vector<Row> GetRows() const;
    float GetHeight(const std::vector<Row>& rows) const;

    Vec2 mSpacing;
    bool mIsRightToLeft = false;
};
