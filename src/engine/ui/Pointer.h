#pragma once

#include <vector>

#include "base/Geometry.h"

class SceneObject;

// The pointer's raw state, for those who poll it, and what lies under a point.
namespace Pointer {

Vec2 GetPosition();
bool IsDown();
bool IsPressedNow();   // went down in this frame
bool IsReleasedNow();  // went up in this frame
int GetFingerCount();

// All hits under a point of the screen, topmost first.
std::vector<SceneObject*> FindHits(Vec2 position);

// What the window or the driver reports; told to handlers in the next frame's input step.
void Press(Vec2 position, int finger = 0);
void Move(Vec2 position, int finger = 0);
void Release(int finger = 0);
void Scroll(Vec2 position, float steps);

}  // namespace Pointer
