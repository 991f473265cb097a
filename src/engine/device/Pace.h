#pragma once

// When the next frame begins: 30 times a second, and 5 times while the program rests. It rests
// where that is allowed, once nothing is drawn, heard or loaded any more. Input ends the rest at once.
namespace Pace {

// Said in every frame by a screen whose timers may be a fifth of a second late.
void AllowRest();

// Something moves, or is about to.
void KeepUp();

// Nothing on the screen has changed for a while, nor so far in this frame.
bool IsResting();

void WaitForNextFrame();

}  // namespace Pace
