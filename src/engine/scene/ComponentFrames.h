#pragma once

#include <vector>

#include "base/Ref.h"

class Component;
class SceneObject;

// Gives running components their first and their frame steps, in the order of the tree.
class ComponentFrames {
public:
    static void Run();

private:
    static void Collect(const SceneObject& object, std::vector<Ref<Component>>& stepping);
};
