#pragma once

#include <vector>

class Component;
class SceneObject;

// The life cycle of objects: creation, activation, destruction. Callbacks may do anything, also destroy what
// is being created or switched, so every step looks anew at what still lives.
class ObjectLife {
public:
    // Runs OnCreate of the whole subtree, parents before children, then OnEnable where active.
    static void Create(SceneObject& object) { Create(std::vector{&object}); }
    static void Create(const std::vector<SceneObject*>& objects);
    static void Create(Component& component);

    // Brings the subtree in line with the flags of the object and of those above it.
    static void RefreshActivation(SceneObject& object);

    static void Destroy(SceneObject& object);
    static void Destroy(Component& component);

    // Frees what was destroyed in this frame.
    static void FreeDestroyed();

private:
    static void End(Component& component);
};
