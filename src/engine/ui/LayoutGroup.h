#pragma once

#include <array>
#include <vector>

#include "base/Align.h"
#include "scene/Component.h"
#include "ui/Axis.h"
#include "ui/LayoutContent.h"

// Places the active children of its object, in their order, but for those whose layout element says to ignore
// them. An object has one group: adding a second returns the first.
class LayoutGroup : public Component, public ILayoutContent {
public:
    void Describe(Fields& fields) override;

    const Margins& GetPadding() const { return mPadding; }
    void SetPadding(const Margins& padding) { Change(mPadding, padding); }
    void SetAlign(Align align) { Change(mAlign, align); }  // of the children as a whole

    // The steps of a layout. Each runs for the whole tree before the next one: needed widths from the
    // innermost group outwards, widths and x from the outermost inwards, then the same for heights.
    virtual void CalculateLayoutInputHorizontal() = 0;
    virtual void SetLayoutHorizontal() = 0;
    virtual void CalculateLayoutInputVertical() = 0;
    virtual void SetLayoutVertical() = 0;

    LayoutNeed GetNeededWidth() override { return GetNeed(Axis::X); }
    LayoutNeed GetNeededHeight(float) override { return GetNeed(Axis::Y); }

protected:
    // What the first steps came to; the padding is part of it.
    const LayoutNeed& GetNeed(Axis axis) const { return mNeeds[static_cast<int>(axis)]; }
    void SetNeed(Axis axis, const LayoutNeed& need) { mNeeds[static_cast<int>(axis)] = need; }

    // The children to place; for the steps alone.
    const std::vector<RectTransform*>& GetChildren() const { return mChildren; }

    float GetPaddingAlong(Axis axis) const;
    // How far from the left or the top the children stand, from 0 to 1.
    float GetAlignAlong(Axis axis) const;
    // Where children that take `space` in all begin, counted from the left or the top.
    float GetStart(Axis axis, float space) const;

    void OnFieldsSet() override;
    Component* FindFirst() const override;

private:
    friend class LayoutPass;

    Margins mPadding;
    Align mAlign = Align::UpperLeft;
    std::vector<RectTransform*> mChildren;
    std::array<LayoutNeed, 2> mNeeds;
};
