#pragma once

class SceneObject;
struct SceneHandler;

// Connects the events of components to the operations that scene files name for them.
namespace SceneHandlers {

// Throws when the operation can't take what the event passes.
void CheckEvent(const SceneHandler& handler, bool hasOwnArgument);

// Once, as the object is created.
void Subscribe(SceneObject& object);

}  // namespace SceneHandlers
