#pragma once

#include <vector>

#include "base/Affine.h"

class Graphic;

// A running graphic as it stands on the screen.
struct DrawnGraphic {
    Graphic* graphic = nullptr;
    Affine toScreen;         // from canvas units relative to the pivot, as its mesh has them
    Rect clip;               // pixels of the screen outside of which it isn't seen or hit; empty when hidden
    float alpha = 1;         // product of all canvas groups above
    bool isBlocking = true;  // false where a canvas group lets pointers through
};

// What a clip leaves of a rectangle; without width or height when that is nothing.
Rect Intersect(const Rect& a, const Rect& b);

// What stands on the screen, below all running canvases.
namespace CanvasOrder {

// In drawing order, the topmost last; as things are at this moment. The list stays valid until an object or
// component is added, destroyed, moved, or switched on or off: copy what you need before you call handlers.
const std::vector<DrawnGraphic>& Get();

}  // namespace CanvasOrder
