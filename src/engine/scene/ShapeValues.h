#pragma once

#include <memory>

#include "scene/DeviceShape.h"

class FieldType;
class SceneObject;

// The values that scene files give fields for phones or tablets only. They go into the fields before an
// object is created and whenever the window changes shape; those of the other shape make way for what they
// replaced.
namespace ShapeValues {

// For `root` and all below it, hidden or not. Values that are in place already are left alone.
void Switch(SceneObject& root, DeviceShape shape);
// The same, but those are written again, over whatever was put into their fields since.
void Rewrite(SceneObject& root, DeviceShape shape);

void FollowWindow();  // a step of the frame

// A field of that type outside of any object, to keep a value in. Throws for types that hold references.
std::shared_ptr<void> CreateSpare(const FieldType& type);

}  // namespace ShapeValues
