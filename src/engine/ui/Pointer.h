#pragma once

#include <optional>
#include <vector>

#include "base/Geometry.h"

class SceneObject;

// The one pointer that touch and mouse share. The first finger is the pointer; further ones are counted only.
namespace Pointer {

// The raw state, for those who poll it. Positions are screen pixels from the lower left corner; in
// the top row of pixels, y is the height of the screen.
Vec2 GetPosition();
bool IsDown();
bool IsPressedNow();   // went down in this frame
bool IsReleasedNow();  // went up in this frame
bool IsScrolledNow();  // the wheel was turned in this frame
int GetFingerCount();  // that press the screen, a pressed mouse included

// All hits under a point of the screen, topmost first.
std::vector<SceneObject*> FindHits(Vec2 position);

// How far a finger's press moves, in pixels, before it becomes a drag. A mouse needs two thirds of that.
int GetDragThreshold();
void SetDragThreshold(int pixels);

// Children tap twice, and the second tap would undo the first or hit whatever has appeared in its place. So a
// press that comes right after a click, at the same spot, is dropped. Those who count taps ask for it on a
// click.
void AllowDoubleTap();

// The present press was meant for something else than a click. It can still become a drag.
void DropClick();

// What the window or the driver reports; told to handlers in the next frame's input step. A finger, numbered
// from 1, is on the screen only while it presses; the mouse stays where it is. Only presses that
// tell their time, in seconds from any start, can make a double tap.
constexpr int mouse = 0;
void Press(Vec2 position, int finger = mouse, std::optional<double> time = {});
void Move(Vec2 position, int finger = mouse);
void Release(int finger = mouse);
void Scroll(Vec2 position, Vec2 steps);
// The system has taken the pointer away: what is pressed or dragged ends without a click.
void Cancel();

}  // namespace Pointer
