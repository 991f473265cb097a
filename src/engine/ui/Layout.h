#pragma once

#include "ui/Axis.h"
#include "ui/LayoutContent.h"

class RectTransform;

// Groups and size fitters work when somebody asks for a size or place that they drive, at the latest to draw
// it, hidden or not. So there is nothing to wait for, and nothing is laid out that nobody looks at.
namespace Layout {

// Something has changed at this rectangle that layouts depend on.
void SetDirty(const RectTransform& rect);

// Lays out the rectangle and all below it anew, whether something changed or not.
void Rebuild(const RectTransform& rect);

// What the rectangle's content needs, no number of it negative. The height is that for its present width.
LayoutNeed GetNeed(const RectTransform& rect, Axis axis);

}  // namespace Layout
