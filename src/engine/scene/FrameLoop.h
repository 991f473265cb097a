#pragma once

// The order of a frame. Each step is the work of one module, which registers it.
enum class FrameStep {
    FirstScene,  // a scene that was asked for before the frame is there in it

    // Answers from other threads
    LogLines,
    Recording,
    SoundDevice,  // opened again when it was lost
    Requests,
    BackgroundWork,  // decoded pictures and sounds among them
    Desktop,         // calls and answers of desktop services

    // Input
    SystemEvents,  // the window, focus, pause and return
    DeviceShape,   // values for phone and tablet follow the window
    Network,
    Keys,
    Pointer,

    Objects,  // OnStart of newly active components, then OnFrame
    DelayedCalls,
    Routines,
    Clips,
    Animators,
    Layout,  // rectangles and text
    Draw,

    Quit,        // told while every object lives
    EndOfFrame,  // routines that wait for it
    Show,        // the picture on the screen
    Free,        // the memory of destroyed objects
    NextScene,

    // What must be on the disk before the frame ends
    SaveData,  // the program's own
    SavePreferences,
};

namespace FrameLoop {

// Gives a step its work, before the program starts. A step takes only one.
struct Registration {
    Registration(FrameStep step, void (*work)());
};

// One frame. `seconds` is the time since the last one, capped at a quarter of a second.
void RunFrame(float seconds);

}  // namespace FrameLoop
