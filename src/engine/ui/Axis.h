/*
 * Picks a vector's component by axis, so one piece of code can serve both directions.
 */
#pragma once

#include "base/Geometry.h"

enum class Axis { X, Y };

inline float& Along(Vec2& vector, Axis axis) { return axis == Axis::X ? vector.x : vector.y; }
inline float Along(const Vec2& vector, Axis axis) { return axis == Axis::X ? vector.x : vector.y; }
