#pragma once

#include "base/Geometry.h"

class RectTransform;

// Groups, size fitters and what they drive are laid out in the frame's layout step, and before one of their
// sizes is read, hidden or not.
namespace Layout {

// Something has changed at this rectangle that layouts depend on.
void SetDirty(const RectTransform& rect);

// At once: the rectangle and all below it, whether something changed or not.
void Rebuild(RectTransform& rect);
// At once: all that is out of date on the screen.
void Update();

// What the rectangle's content would like to have; the height is that for its present width.
Vec2 GetMinimumSize(const RectTransform& rect);
Vec2 GetPreferredSize(const RectTransform& rect);

}  // namespace Layout
