#pragma once

#include <optional>
#include <span>

#include "ui/CanvasOrder.h"

class SceneObject;

// What of the screen a person can see and touch, with the help of its scroll views. All rectangles are in
// pixels.
namespace ScreenReach {

// From the topmost graphic on that takes all pointers: a screen's ground, or the veil behind a window.
std::span<const DrawnGraphic> GetFront();

bool FillsScreen(const Rect& rect);
float FindExcess(const Rect& inner, const Rect& outer);  // on the side where it stands out most

// Where a part of an object is cut off, however it is scrolled.
struct Cut {
    const SceneObject* mask = nullptr;  // none: the edge of the screen
    float pixels = 0;
};
std::optional<Cut> FindCut(const SceneObject& object, Rect part, float tolerance);

// Whether scrolling brings a part of an object out from under something that doesn't scroll with it.
bool CanScrollClear(const SceneObject& object, const Rect& part, const SceneObject& cover,
                    const Rect& covered);

}  // namespace ScreenReach
