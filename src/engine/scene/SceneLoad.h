#pragma once

#include <memory>
#include <string_view>

namespace SceneChange {
struct Request;
}

// A scene that is read in the background while the present one goes on. Nothing of it is created until that
// is allowed.
class SceneLoad {
public:
    static std::shared_ptr<SceneLoad> Start(std::string_view name);

    // 0 while the files are read, 0.9 while the scene is held back, 1 when it is done.
    float GetProgress() const;
    // Also when it could not be read, or another scene was asked for in its place.
    bool IsDone() const;

    // The scene changes between two frames as soon as it is read, whether this object is kept or not.
    void AllowActivation();

private:
    std::shared_ptr<SceneChange::Request> mRequest;
};
