#pragma once

#include "ui/LayoutGroup.h"

// Children side by side or one below the other.
class LineLayout : public LayoutGroup {
public:
    void Describe(Fields& fields) override;

    float GetSpacing() const { return mSpacing; }
    void SetSpacing(float spacing) { Change(mSpacing, spacing); }

    // Whether children get the size that they need, or keep their own.
    void SetControllingWidth(bool isControlling) { Change(mIsControllingWidth, isControlling); }
    void SetControllingHeight(bool isControlling) { Change(mIsControllingHeight, isControlling); }

    // Whether children share all that is left over, even those that aren't flexible.
    void SetExpandingWidth(bool isExpanding) { Change(mIsExpandingWidth, isExpanding); }
    void SetExpandingHeight(bool isExpanding) { Change(mIsExpandingHeight, isExpanding); }

    // Whether a scaled child takes the room that it seems to have.
    void SetUsingScaleWidth(bool isUsing) { Change(mIsUsingScaleWidth, isUsing); }
    void SetUsingScaleHeight(bool isUsing) { Change(mIsUsingScaleHeight, isUsing); }

    void CalculateLayoutInputHorizontal() override { Calculate(Axis::X); }
    void SetLayoutHorizontal() override { Arrange(Axis::X); }
    void CalculateLayoutInputVertical() override { Calculate(Axis::Y); }
    void SetLayoutVertical() override { Arrange(Axis::Y); }

protected:
    explicit LineLayout(Axis line) : mLine(line) {}

private:
    void Calculate(Axis axis);
    void Arrange(Axis axis);
    void ArrangeInLine(Axis axis);
    void ArrangeAcross(Axis axis);
    float Fit(RectTransform& child, Axis axis, float start, float room);

    bool IsAlong(Axis axis) const { return (axis == mLine) != mIsTurned; }
    bool IsControlling(Axis axis) const {
        return axis == Axis::X ? mIsControllingWidth : mIsControllingHeight;
    }
    LayoutNeed GetNeedOf(const RectTransform& child, Axis axis) const;
    float GetScale(const RectTransform& child, Axis axis) const;
    float GetGaps() const;

    const Axis mLine;
    bool mIsTurned = false;  // a column becomes a row, and a row a column
    float mSpacing = 0;
    bool mIsControllingWidth = true;
    bool mIsControllingHeight = true;
    bool mIsExpandingWidth = false;
    bool mIsExpandingHeight = false;
    bool mIsUsingScaleWidth = false;
    bool mIsUsingScaleHeight = false;
};

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(Axis::X) {}
};

class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(Axis::Y) {}
};
