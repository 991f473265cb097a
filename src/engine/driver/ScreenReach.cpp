/*
 * Works out what can be reached on the screen by shifting rectangles as scroll views could, and
 * measuring how far they still stand out. FindCut goes from an object up through its parents,
 * scrolling and testing masks on the way; CanScrollClear asks whether a scroll view can take a
 * part away from its cover. It is all arithmetic on the present places: nothing is really
 * scrolled.
 */
#include "driver/ScreenReach.h"

#include <algorithm>

#include "device/Device.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/Graphic.h"
#include "ui/ObjectParts.h"
#include "ui/ScrollSnap.h"

namespace {

Rect GetWholeScreen() { return {0, 0, Device::Get().screenSize.x, Device::Get().screenSize.y}; }

// Answers only for the object that is itself a view's content, and null for what lies inside it,
// so a walk up the tree meets a view just once.
const ScrollView* FindScrollerOf(const SceneObject& content) {
    for (const SceneObject* above = content.GetParent(); above; above = above->GetParent()) {
        const ScrollView* view = above->Get<ScrollView>();
        if (view && view->GetContent() == &content.GetRect()) return view;
    }
    return nullptr;
}

// How far the content of a scroll view can move from where it is.
struct ScrollRange {
    Vec2 least;
    Vec2 most;
};

// Least is never above 0 and most never below it, as the clamps in ScrollInto need. A port from 0
// to 100 over content from 0 to 300 gives -200 to 0.
ScrollRange FindScrollRange(const ScrollView& view) {
    const Rect port = view.GetViewport()->GetScreenRect();
    const Rect content = view.GetContent()->GetScreenRect();
    ScrollRange range{
        {std::min(0.f, port.Right() - content.Right()), std::min(0.f, port.Top() - content.Top())},
        {std::max(0.f, port.x - content.x), std::max(0.f, port.y - content.y)}};
    if (dynamic_cast<const ScrollSnap*>(&view))
        range = {{-1e6f, -1e6f}, {1e6f, 1e6f}};  // to any of its panels
    // An axis that the view doesn't scroll gets 0 to 0, even in a ScrollSnap.
    const Vec2 axes{view.isHorizontal ? 1.f : 0.f, view.isVertical ? 1.f : 0.f};
    return {range.least * axes, range.most * axes};
}

// Each end goes as far into the view as it can: what is longer than the view is seen bit by bit.
void ScrollInto(float& start, float& length, float viewStart, float viewEnd, float least, float most) {
    // The end only moves down and the start only up, each by itself: in a view from 0 to 100 that
    // can scroll by -200, a part from 50 to 180 becomes 50 to 100.
    const float end = start + length + std::clamp(viewEnd - start - length, least, 0.f);
    start += std::clamp(viewStart - start, 0.f, most);
    length = std::max(0.f, end - start);
    // A part that lay wholly outside has no length now. It is put as near as scrolling gets it, so
    // that FindExcess still sees the rest: if the view ends at 100 and least is -50, a part from
    // 250 to 280 lands at 230.
    if (length == 0) start = start > viewEnd ? end : start;
}

Rect ScrollIntoView(Rect part, const ScrollView& view) {
    const Rect whole = view.GetViewport()->GetScreenRect();
    const Rect port = Intersect(whole, GetWholeScreen());
    const auto [least, most] = FindScrollRange(view);
    // An outer scroll view may have this one off the screen.
    const Rect& aim = port.width > 0 && port.height > 0 ? port : whole;
    ScrollInto(part.x, part.width, aim.x, aim.Right(), least.x, most.x);
    ScrollInto(part.y, part.height, aim.y, aim.Top(), least.y, most.y);
    return part;
}

}  // namespace

std::span<const DrawnGraphic> ScreenReach::GetFront() {
    const std::vector<DrawnGraphic>& all = CanvasOrder::Get();
    // Goes from the top down, so the uppermost ground wins and becomes the first of the result. An
    // invisible graphic counts only if it handles clicks. The span is a view into the list, not a
    // copy.
    for (std::size_t i = all.size(); i-- > 0;) {
        const DrawnGraphic& drawn = all[i];
        const bool isSeen = drawn.alpha * drawn.graphic->GetAlpha() > 0;
        const bool takesPointers = drawn.isBlocking && drawn.graphic->IsHit();
        const bool isBackdrop = isSeen || drawn.graphic->GetObject().Get<IPointerClickHandler>();
        if (takesPointers && isBackdrop &&
            FillsScreen(Intersect(drawn.graphic->GetRect().GetScreenRect(), drawn.clip)))
            return std::span(all).subspan(i);
    }
    return all;
}

// Less than a pixel missing on a side still counts as full.
bool ScreenReach::FillsScreen(const Rect& rect) { return FindExcess(GetWholeScreen(), rect) < 1; }

// Negative when inner lies well within outer: 10 to 20 inside 0 to 100 on both axes gives -10.
float ScreenReach::FindExcess(const Rect& inner, const Rect& outer) {
    return std::max(
        {outer.x - inner.x, inner.Right() - outer.Right(), outer.y - inner.y, inner.Top() - outer.Top()});
}

std::optional<ScreenReach::Cut> ScreenReach::FindCut(const SceneObject& object, Rect part, float tolerance) {
    for (const SceneObject* inner = &object; inner->GetParent(); inner = inner->GetParent()) {
        const Canvas* canvas = inner->GetRect().GetParts().canvas;
        // Such a canvas ends the walk, so masks above it are not tested, only the screen's edge.
        if (canvas && canvas->IsOverridingSorting()) break;
        // Scrolls before the parent's mask is tested, and the shifted part goes on to the outer
        // parents.
        if (const ScrollView* view = FindScrollerOf(*inner)) part = ScrollIntoView(part, *view);
        const RectTransform& outer = inner->GetParent()->GetRect();
        const float excess = FindExcess(part, outer.GetScreenRect());
        if (outer.GetParts().mask && excess > tolerance) return Cut{inner->GetParent(), excess};
    }
    const float excess = FindExcess(part, GetWholeScreen());
    return excess > tolerance ? std::optional(Cut{nullptr, excess}) : std::nullopt;
}

bool ScreenReach::CanScrollClear(const SceneObject& object, const Rect& part, const SceneObject& cover,
                                 const Rect& covered) {
    // Stops at the first object that the cover lies below too, since scrolling from there on would
    // move both.
    for (const SceneObject* inner = &object; inner && !cover.IsBelow(*inner); inner = inner->GetParent()) {
        const ScrollView* view = FindScrollerOf(*inner);
        if (!view) continue;
        const auto [least, most] = FindScrollRange(*view);
        // The shortest move past each side: with a part from 40 to 60 under a cover from 50 to 90,
        // -10 or 50 frees it.
        const Vec2 waysOut[] = {{covered.x - part.Right(), 0},
                                {covered.Right() - part.x, 0},
                                {0, covered.y - part.Top()},
                                {0, covered.Top() - part.y}};
        for (const Vec2 way : waysOut) {
            const bool isInRange = way.x >= least.x && way.x <= most.x && way.y >= least.y && way.y <= most.y;
            // The centre must stay in the viewport, or the part would be scrolled out of sight
            // instead.
            if (isInRange && view->GetViewport()->Contains(part.Center() + way)) return true;
        }
    }
    return false;
}
