/*
 * Lays out children in a row or a column. Calculate adds up their needs along the line and takes
 * the largest across it; Arrange then gives each child a room and lets Fit place it there. Needs
 * and rooms are kept before scaling, and multiplied by the scale where they are added up or
 * placed.
 */
#include "ui/LineLayout.h"

#include <algorithm>

#include "scene/ComponentType.h"
#include "ui/LayoutPass.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(HorizontalLayout);
REGISTER_COMPONENT(VerticalLayout);

void LineLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields("spacing", mSpacing)("isTurned", mIsTurned);
    fields("controlsWidth", mIsControllingWidth)("controlsHeight", mIsControllingHeight);
    fields("expandsWidth", mIsExpandingWidth)("expandsHeight", mIsExpandingHeight);
    fields("usesScaleWidth", mIsUsingScaleWidth)("usesScaleHeight", mIsUsingScaleHeight);
}

float LineLayout::GetScale(const RectTransform& child, Axis axis) const {
    const bool isUsingScale = axis == Axis::X ? mIsUsingScaleWidth : mIsUsingScaleHeight;
    return isUsingScale ? Along(child.GetScale(), axis) : 1;
}

// Before it is scaled.
LayoutNeed LineLayout::GetNeedOf(const RectTransform& child, Axis axis) const {
    LayoutNeed need;
    if (IsControlling(axis)) {
        need = LayoutPass::GetNeed(child, axis);
    } else {
        const float size = Along(child.GetSize(), axis);
        // A child that keeps its size can't shrink. If it is expanding its room still grows, and
        // Fit aligns it within that.
        need = {size, size, 0};
    }
    const bool isExpanding = axis == Axis::X ? mIsExpandingWidth : mIsExpandingHeight;
    if (isExpanding) need.flexible = std::max(need.flexible, 1.0f);
    return need;
}

void LineLayout::Calculate(Axis axis) {
    LayoutNeed whole{0, 0, 0};
    // Children preferring 30 and 50, with a spacing of 10 and padding of 5 on each side, come to
    // 100 along the line and 60 across it.
    const auto add = [&](float& sum, float part) { sum = IsAlong(axis) ? sum + part : std::max(sum, part); };
    for (const RectTransform* child : GetChildren()) {
        const LayoutNeed need = GetNeedOf(*child, axis);
        const float scale = GetScale(*child, axis);
        add(whole.minimum, need.minimum * scale);
        add(whole.preferred, need.preferred * scale);
        add(whole.flexible, need.flexible * scale);
    }
    const float around = GetPaddingAlong(axis) + (IsAlong(axis) ? GetGaps() : 0);
    SetNeed(axis, {whole.minimum + around, whole.preferred + around, whole.flexible});
}

void LineLayout::Arrange(Axis axis) { IsAlong(axis) ? ArrangeInLine(axis) : ArrangeAcross(axis); }

void LineLayout::ArrangeInLine(Axis axis) {
    const LayoutNeed& whole = GetNeed(axis);
    const float size = Along(GetRect().GetSize(), axis);
    const float surplus = size - whole.preferred;

    // Too small, all give way alike, down to their minimum; too large, the flexible ones grow.
    float share = 1;
    // Without a difference between preferred and minimum there is nothing to give way, and the
    // division would be by zero.
    if (surplus < 0 && whole.preferred > whole.minimum) {
        // Preferred 100, minimum 60 and a size of 80 give 1 - 20 / 40 = 0.5, so each child ends
        // halfway between its two sizes. Below 60 the share stays 0 and the children run over the
        // edge.
        share = std::max(0.0f, 1 + surplus / (whole.preferred - whole.minimum));
    }
    // A surplus of 30 over a flexible sum of 3 gives 10 for each unit, so a child with 2 grows by
    // 20.
    const float growth = surplus > 0 && whole.flexible > 0 ? surplus / whole.flexible : 0;
    // Only space that no child grows into is left for the alignment. GetStart takes the size and
    // padding off again and arrives at this number.
    const float left = growth == 0 ? std::max(0.0f, surplus) : 0;
    float start = GetStart(axis, size - GetPaddingAlong(axis) - left);

    for (RectTransform* child : GetChildren()) {
        const LayoutNeed need = GetNeedOf(*child, axis);
        const float room = std::lerp(need.minimum, need.preferred, share) + need.flexible * growth;
        start += Fit(*child, axis, start, room) + mSpacing;
    }
}

void LineLayout::ArrangeAcross(Axis axis) {
    const float available = Along(GetRect().GetSize(), axis) - GetPaddingAlong(axis);
    for (RectTransform* child : GetChildren()) {
        const LayoutNeed need = GetNeedOf(*child, axis);
        const float scale = GetScale(*child, axis);
        // The room is unscaled, so at half scale a child needs 200 to fill 100. A scale of 0 can't
        // be divided by.
        const float most = scale == 0 ? available : available / scale;
        // Flexible children fill the group, others stop at their preferred size. The minimum comes
        // last, so it holds even where it is more than there is.
        const float room = std::max(need.minimum, need.flexible > 0 ? most : std::min(most, need.preferred));
        Fit(*child, axis, GetStart(axis, room * scale), room);
    }
}

// Puts the child into its room; answers how much of the group that takes.
float LineLayout::Fit(RectTransform& child, Axis axis, float start, float room) {
    const float scale = GetScale(child, axis);
    if (IsControlling(axis)) LayoutPass::Resize(child, axis, room);
    // Nothing is left once the child has been resized to its room. One that keeps a size of 60 in
    // a room of 100 has 40, and begins 20 further on when centred at scale 1.
    const float left = room - Along(child.GetSize(), axis);
    LayoutPass::Place(child, axis, start + left * GetAlignAlong(axis) * scale, scale);
    return room * scale;
}

float LineLayout::GetGaps() const {
    // The count is unsigned, so one less than none would wrap round to a huge number.
    return GetChildren().empty() ? 0 : mSpacing * static_cast<float>(GetChildren().size() - 1);
}
