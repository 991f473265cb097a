#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "scene/SceneSource.h"

// Changes to the scene that was asked for last. Runs between frames.
namespace SceneChange {

struct Request {
    Request(std::string file, bool isReady) : path(std::move(file)), isRead(isReady) {}

    std::string path;
    SceneSource source;
    bool isRead;  // false while that goes on in the background
    bool isDone = false;
};

std::string FindScene(std::string_view name);
bool IsPrepared(const std::string& path);
void Ask(std::shared_ptr<Request> request);
void Apply();

}  // namespace SceneChange
