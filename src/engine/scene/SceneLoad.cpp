/*
 * Reads a scene's files in the background and holds the request back until AllowActivation gives
 * it to SceneChange. The request is shared, so the change goes on without this object, and
 * progress is read from its two flags.
 */
#include "scene/SceneLoad.h"

#include "base/Background.h"
#include "scene/SceneChange.h"

std::shared_ptr<SceneLoad> SceneLoad::Start(std::string_view name) {
    // Static, so that the background work isn't bound to the life of a single load.
    static const Subscriber everyLoad;
    auto load = std::make_shared<SceneLoad>();
    const std::string file = SceneChange::FindScene(name);
    load->mRequest = std::make_shared<SceneChange::Request>(file, SceneChange::IsPrepared(file));
    // A prepared scene has its objects built already, so there is nothing to read.
    if (load->mRequest->isRead) return load;
    auto source = std::make_shared<SceneSource>();
    // The first function fills the source, the second hands it to the request and then sets
    // isRead, for which Apply waits.
    Background::Run(
        everyLoad, [source, file] { *source = SceneSource(file); },
        [source, request = load->mRequest] {
            request->source = std::move(*source);
            request->isRead = true;
        });
    return load;
}

float SceneLoad::GetProgress() const { return IsDone() ? 1 : mRequest->isRead ? 0.9f : 0; }
bool SceneLoad::IsDone() const { return mRequest->isDone; }

void SceneLoad::AllowActivation() {
    if (!IsDone()) SceneChange::Ask(mRequest);
}
