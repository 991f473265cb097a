#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"

class SceneObject;

// The tree of all living objects.
namespace Scene {

std::vector<SceneObject*> GetRoots();
const std::string& GetName();  // of the scene loaded last

// Between this frame and the next, the objects of the present scene are destroyed, except persistent ones,
// and those of assets/scenes/NAME.xml created. A scene that can't be read leaves the present one as it is.
void Load(std::string_view name);
void LoadFile(std::string_view path);
Event<>& EventLoaded();

// Builds that scene's objects now, for its next load. Until then they are data: nothing of them runs or is
// found.
void Prepare(std::string_view name);

// Destroys everything, persistent objects too; at the end of the program and of tests.
void Clear();

}  // namespace Scene
