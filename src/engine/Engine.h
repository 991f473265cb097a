#pragma once

#include <string>

#include "base/Geometry.h"

// Starts and ends all that the engine needs, and runs its frames.
namespace Engine {

struct Settings {
    std::string title;
    Vec2 size{1280, 800};    // of the window, in pixels
    std::string assets;      // the folder of scenes, templates, art and texts
    std::string data;        // where the program may write
    bool isHidden = false;   // draws without a display, runs without a sound device
    bool isOffline = false;  // as on a device without a network
    std::string id;          // the name of the desktop file, by which the desktop knows the window
    std::string icon;        // of the window: an SVG file among the assets
};

void Start(const Settings& settings);
void Run();  // 30 frames a second, until the program quits
void Stop();

}  // namespace Engine
