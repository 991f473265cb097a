/*
 * Runs the layout of nested groups and size fitters from the outermost rectangle, one axis after
 * the other. For each axis, needs are collected from the innermost group outwards, then sizes and
 * places are handed from the outermost inwards. A change climbs through the groups to the
 * outermost rectangle and marks it, and the next run starts there. The state kept on each
 * rectangle tells whether a run is needed or under way.
 */
#include "ui/LayoutPass.h"

#include "base/Clock.h"
#include "base/Guard.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/LayoutElement.h"
#include "ui/LayoutGroup.h"
#include "ui/ObjectParts.h"
#include "ui/RectTransform.h"
#include "ui/SizeFitter.h"

void LayoutPass::RunFrom(RectTransform& rect) {
    using LaidOut = RectTransform::LaidOut;
    const ObjectParts& parts = rect.GetParts();
    if (!parts.layout && !parts.fitter) return;
    // The steps below ask for sizes themselves, so a rectangle being laid out must not start
    // again. One in a group is left to the pass of that group.
    if (rect.mLaidOut == LaidOut::Now || IsInGroup(rect)) return;
    if (rect.mLaidOut == LaidOut::Yes && rect.mSize == rect.mLaidOutSize) return;

    rect.mLaidOut = LaidOut::Now;
    try {
        // Widths are settled for the whole tree before any height is asked for, since a height may
        // depend on its width.
        for (Axis axis : {Axis::X, Axis::Y}) {
            Calculate(rect, axis);
            Arrange(rect, axis);
        }
    } catch (...) {
        // After an error the rectangle still counts as laid out, so the failing layout isn't run
        // again at each request, but only after a change.
        LogEscapedError("layout of " + rect.GetObject().GetPath());
    }
    // Read after the steps, as a fitter may have changed it, and while the state is still Now, so
    // that asking starts no second pass.
    rect.mLaidOutSize = rect.GetSize();
    rect.mLaidOutFrame = Clock::GetFrame();
    rect.mLaidOut = LaidOut::Yes;
}

void LayoutPass::SetDirty(const RectTransform& rect) {
    using LaidOut = RectTransform::LaidOut;
    // What a running pass changes itself must not mark it dirty again.
    if (rect.mLaidOut == LaidOut::Now) return;
    rect.mLaidOut = LaidOut::No;
    if (IsInGroup(rect)) return SetDirty(*rect.GetParent());
    // An object whose parts nobody has looked for was never laid out.
    const ObjectParts* parts = rect.mParts.get();
    if (!parts || (!parts->layout && !parts->fitter)) return;
    rect.Forget(RectTransform::Known::Nothing);
    if (rect.IsRunning()) Canvas::SetDirty();
}

// Compares the frame of the outermost rectangle's last pass with the present one to decide whether
// the layout overrules the new place.
void LayoutPass::SetMoved(const RectTransform& rect) {
    const RectTransform* outermost = &rect;
    while (IsInGroup(*outermost)) outermost = outermost->GetParent();
    if (outermost == &rect) return;
    if (!rect.IsRunning() || outermost->mLaidOutFrame == Clock::GetFrame()) SetDirty(rect);
}

LayoutNeed LayoutPass::GetNeed(const RectTransform& rect, Axis axis) {
    LayoutNeed need;
    int minimumPriority = 0;
    int preferredPriority = 0;
    int flexiblePriority = 0;
    for (ILayoutContent* content : rect.GetParts().contents) {
        const int priority = content->GetLayoutPriority();
        const LayoutNeed wish =
            axis == Axis::X ? content->GetNeededWidth() : content->GetNeededHeight(rect.GetWidth());
        // The first opinion is taken whatever its priority. If text with priority 0 prefers 80 and
        // an element with priority 1 prefers 50, the result is 50 in either order; with equal
        // priorities it is 80. If the element's minimum is -1, the text's minimum stands.
        const auto take = [&](float& number, int& decided, float wanted) {
            if (wanted < 0 || (number >= 0 && priority < decided)) return;
            number = number >= 0 && priority == decided ? std::max(number, wanted) : wanted;
            decided = priority;
        };
        take(need.minimum, minimumPriority, wish.minimum);
        take(need.preferred, preferredPriority, wish.preferred);
        take(need.flexible, flexiblePriority, wish.flexible);
    }
    need.minimum = std::max(need.minimum, 0.0f);
    // Comes after the minimum is settled: with a minimum of 30 and no preferred size, 30 is
    // preferred.
    need.preferred = std::max(need.preferred, need.minimum);
    need.flexible = std::max(need.flexible, 0.0f);
    return need;
}

// Relies on the anchors set by Hang. Y points up, so distances from the top turn negative: start
// 10, size 40 and a pivot in the middle give 30 for x and -30 for y.
void LayoutPass::Place(RectTransform& rect, Axis axis, float start, float scale) {
    const float size = Along(rect.GetSize(), axis) * scale;
    const float pivot = Along(rect.mPivot, axis);
    Along(rect.mAnchoredPosition, axis) =
        axis == Axis::X ? start + size * pivot : -start - size * (1 - pivot);
    rect.Forget(RectTransform::Known::Size);
}

void LayoutPass::Resize(RectTransform& rect, Axis axis, float size) {
    const float present = Along(rect.GetSize(), axis);
    if (present == size) return;
    // Adding the difference works for stretched anchors too: at a size of 80 with a delta of -20,
    // a wanted size of 100 makes the delta 0.
    Along(rect.mSizeDelta, axis) += size - present;
    rect.Forget(RectTransform::Known::Nothing);
}

// Hangs a rectangle on its parent's upper left corner, where it stands. It no longer grows with the parent.
void LayoutPass::Hang(RectTransform& rect) {
    constexpr Vec2 corner{0, 1};
    if (rect.mAnchorMin == corner && rect.mAnchorMax == corner) return;
    // Position and size are read under the old anchors. With both anchors on one point, the delta
    // alone makes up the size.
    const Vec2 position = rect.GetLocalPosition();
    rect.mSizeDelta = rect.GetSize();
    rect.mAnchorMin = rect.mAnchorMax = corner;
    // The anchor point is asked for after the anchors have moved, so that the position is measured
    // from the new corner.
    rect.mAnchoredPosition = position - rect.GetAnchorPoint();
    rect.Forget(RectTransform::Known::Size);
}

// Whether the layout of the parent's group includes this object.
bool LayoutPass::IsInGroup(const RectTransform& rect) {
    const RectTransform* parent = rect.GetParent();
    if (!parent || !parent->mParts || !parent->mParts->layout || !rect.GetObject().IsActive()) return false;
    const LayoutElement* element = rect.GetParts().element;
    return !element || !element->IsIgnoringLayout();
}

std::vector<RectTransform*> LayoutPass::FindChildren(const RectTransform& rect) {
    std::vector<RectTransform*> children;
    const SceneObject& object = rect.GetObject();
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) {
        RectTransform& child = object.GetChild(i).GetRect();
        // The same test lets a change climb, so a group hears from just those children that it
        // places.
        if (IsInGroup(child)) children.push_back(&child);
    }
    return children;
}

void LayoutPass::Calculate(RectTransform& rect, Axis axis) {
    const ObjectParts& parts = rect.GetParts();
    if (LayoutGroup* group = parts.layout) {
        if (axis == Axis::X) {
            // Found once per pass; the height steps and Arrange use the same list.
            group->mChildren = FindChildren(rect);
            for (RectTransform* child : group->mChildren) Hang(*child);
        }
        // Children come first, as the group adds up what they need.
        for (RectTransform* child : group->GetChildren()) Calculate(*child, axis);
        axis == Axis::X ? group->CalculateLayoutInputHorizontal() : group->CalculateLayoutInputVertical();
    }
    // Comes after the group has stored its needs for this axis, and before Arrange divides the
    // size among the children.
    if (parts.fitter) parts.fitter->Apply(axis);
}

void LayoutPass::Arrange(RectTransform& rect, Axis axis) {
    LayoutGroup* group = rect.GetParts().layout;
    if (!group) return;
    axis == Axis::X ? group->SetLayoutHorizontal() : group->SetLayoutVertical();
    // The children's sizes are set by now, so inner groups divide their final room.
    for (RectTransform* child : group->GetChildren()) Arrange(*child, axis);
}
