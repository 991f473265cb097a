#pragma once

// What something needs along one axis, in canvas units. Negative: it has no opinion.
struct LayoutNeed {
    float minimum = -1;
    float preferred = -1;
    float flexible = -1;  // its share of what is left over

    bool operator==(const LayoutNeed&) const = default;
};

// Implemented by components whose content has a size of its own: text, images, groups, layout elements. They
// call `Layout::SetDirty` when their answers change. Answers are asked for often, so costly ones are kept.
struct ILayoutContent {
    virtual ~ILayoutContent() = default;

    // The width is asked for and settled first, then the height for that width.
    virtual LayoutNeed GetNeededWidth() = 0;
    virtual LayoutNeed GetNeededHeight(float width) = 0;

    // Of several on one object the highest decides, one by one for each number that it has an opinion on;
    // among equals, the largest number.
    virtual int GetLayoutPriority() const { return 0; }
};
