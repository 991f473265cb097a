#pragma once

#include <vector>

#include "ui/Axis.h"
#include "ui/LayoutContent.h"

class RectTransform;

// Lays out a tree of groups, from its outermost object. A rectangle that is asked for its size starts the
// pass when there is need of one, so nobody else has to.
class LayoutPass {
public:
    static void RunFrom(RectTransform& rect);
    static void SetDirty(const RectTransform& rect);
    // Somebody else has placed the rectangle. In the frame in which its layout changed, and while hidden, the
    // layout has the last word; later it leaves the rectangle there until it changes again.
    static void SetMoved(const RectTransform& rect);

    // What all contents of an object come to, no number of it negative.
    static LayoutNeed GetNeed(const RectTransform& rect, Axis axis);

    // What groups do with their children, which all hang on the upper left corner: set the distance from the
    // left or the top, and the size. `scale` is that of the room which the child takes.
    static void Place(RectTransform& rect, Axis axis, float start, float scale = 1);
    static void Resize(RectTransform& rect, Axis axis, float size);

private:
    static bool IsInGroup(const RectTransform& rect);
    static void Hang(RectTransform& rect);
    static std::vector<RectTransform*> FindChildren(const RectTransform& rect);
    static void Calculate(RectTransform& rect, Axis axis);
    static void Arrange(RectTransform& rect, Axis axis);
};
