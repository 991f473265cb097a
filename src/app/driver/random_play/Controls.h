#pragma once

#include <string>
#include <vector>

#include "base/Geometry.h"
#include "base/Ref.h"

class SceneObject;

namespace RandomPlay {

// Something on the screen that answers the pointer.
struct Control {
    Ref<SceneObject> object;
    std::string path;
    Rect place;  // on the screen
    bool isDragged = false;

    // Whether a touch in its middle reaches it.
    bool CanBeHit() const;
};

// Those that are switched on and shown, topmost first, down to the first thing that covers the whole screen.
std::vector<Control> FindControls();

}  // namespace RandomPlay
