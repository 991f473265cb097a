#pragma once

#include <functional>

// The order of a frame. Each module adds its work to the step that it belongs to.
enum class FrameStep {
    Answers,  // of other threads: requests, decoded pictures and sounds
    Input,    // pointer, keys, focus, pause, return, quit
    Objects,  // OnStart of newly active components, then OnFrame
    Calls,    // delayed calls that are due, then routines
    Clips,    // clips and animators
    Layout,   // rectangles and text
    Draw,
    End,   // routines that wait for the end of the frame
    Show,  // the picture on the screen
    Free,  // the memory of destroyed objects
};

namespace FrameLoop {

// Work of one step runs in the order in which it was added; `Registration` adds it before the program starts.
void Add(FrameStep step, std::function<void()> work);

struct Registration {
    Registration(FrameStep step, void (*work)()) { Add(step, work); }
};

// One frame. `seconds` is the time since the last one, capped at a quarter of a second.
void RunFrame(float seconds);

}  // namespace FrameLoop
