#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class SceneObject;

// The tree that holds all living objects, and whether it has changed.
class ObjectTree {
public:
    // The parent of the scene's roots; never seen outside the engine.
    static SceneObject& GetTop();

    // Objects that are not part of the tree yet: nothing of them runs.
    static std::unique_ptr<SceneObject> CreateDetached(std::string name);
    static std::unique_ptr<SceneObject> CopyDetached(const SceneObject& source);

    static void Attach(std::unique_ptr<SceneObject> object, SceneObject* parent);
    static std::unique_ptr<SceneObject> Detach(SceneObject& object);

    // Parents before children.
    static void ForEach(SceneObject& object, const std::function<void(SceneObject&)>& visit);

    // Raised by one whenever objects or components come, go, move or are switched on or off, so that others
    // can keep what they derive from the tree's order until then.
    static std::uint64_t GetVersion();
    static void SetChanged();
};
