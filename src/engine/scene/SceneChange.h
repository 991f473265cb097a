#pragma once

// Changes to the scene that was asked for. Runs between frames.
namespace SceneChange {

void Apply();

}  // namespace SceneChange
