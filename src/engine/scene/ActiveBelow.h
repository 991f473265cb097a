#pragma once

class SceneObject;

// Whether the object is shown as soon as `above` is, by its own flag and those of the objects between them.
// While `above` is being activated, `IsActiveInTree` doesn't know that yet.
bool IsActiveBelow(const SceneObject& object, const SceneObject& above);
