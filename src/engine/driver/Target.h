#pragma once

#include <string_view>

#include "base/Geometry.h"

class SceneObject;

// What scripts call an object: its name or the end of its path, "Page/cat". Active ones come before inactive
// ones, each in tree order; "cat#3" is the third. Throws when there is none.
SceneObject& FindTarget(std::string_view text);

// A place on the screen: the centre of an active object, "cat+10,-5" that many pixels off it, or "@400,300".
Vec2 FindPoint(std::string_view text);
