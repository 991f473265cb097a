/*
 * Keeps the request for the next scene in a single slot and carries it out between frames. Load
 * and LoadFile put a request there through Ask; Apply takes it out, builds its objects, clears
 * away the old roots that don't persist, then attaches and creates the new ones. Prepare builds a
 * scene beforehand, and Apply uses that one up when the paths match.
 */
#include "scene/Scene.h"

#include "base/Folders.h"
#include "base/Guard.h"
#include "base/Logging.h"
#include "scene/ObjectLife.h"
#include "scene/ObjectTree.h"
#include "scene/SceneBuilder.h"
#include "scene/SceneChange.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

namespace {

// The builder is handed path and source, so both must be declared before it: members are
// initialized in order of declaration.
struct PreparedScene {
    explicit PreparedScene(std::string file) : path(std::move(file)) { builder.BuildAhead(); }

    std::string path;
    SceneSource source;
    SceneBuilder builder{path, source};
};

std::string sceneName;
std::unique_ptr<PreparedScene> preparedScene;
std::shared_ptr<SceneChange::Request> next;

void DestroyRoots(bool isPersistentToo) {
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : Scene::GetRoots()) roots.emplace_back(root);
    for (const auto& root : roots) {
        if (root && (isPersistentToo || !root->IsPersistent())) root->Destroy();
    }
}

SceneFile::Content BuildRequested(SceneChange::Request& request) {
    // Emptying the slot uses the prepared scene up; a later load of the same path builds anew.
    if (SceneChange::IsPrepared(request.path)) return std::exchange(preparedScene, {})->builder.BuildScene();
    return SceneBuilder(request.path, request.source).BuildScene();
}

}  // namespace

std::vector<SceneObject*> Scene::GetRoots() { return ObjectTree::GetTop().GetChildren(); }
const std::string& Scene::GetName() { return sceneName; }

void Scene::Load(std::string_view name) { LoadFile(SceneChange::FindScene(name)); }
void Scene::LoadFile(std::string_view path) {
    SceneChange::Ask(std::make_shared<SceneChange::Request>(std::string(path), true));
}

void Scene::Prepare(std::string_view name) {
    RunGuarded("scene",
               [&] { preparedScene = std::make_unique<PreparedScene>(SceneChange::FindScene(name)); });
}

Event<>& Scene::EventLoaded() {
    static Event<> event;
    return event;
}

void Scene::Clear() {
    SceneChange::Ask(nullptr);
    preparedScene.reset();
    DestroyRoots(true);
    ObjectLife::FreeDestroyed();
    Template::ForgetAll();
}

std::string SceneChange::FindScene(std::string_view name) {
    return Folders::FindAsset("scenes/" + std::string(name) + ".xml");
}

bool SceneChange::IsPrepared(const std::string& path) { return preparedScene && preparedScene->path == path; }

void SceneChange::Ask(std::shared_ptr<Request> request) {
    // A request that is pushed out counts as done, so that a SceneLoad holding it reports its end.
    // Asking again for the same one leaves it waiting.
    if (next && next != request) next->isDone = true;
    next = std::move(request);
}

void SceneChange::Apply() {
    // A handler of EventLoaded may ask for another scene, which then follows within this call. A
    // request still being read stays in the slot.
    while (next && next->isRead) {
        const auto request = std::move(next);
        request->isDone = true;
        // Comes before anything is destroyed: if it throws, the present scene is still whole.
        auto file = BuildRequested(*request);
        for (const std::string& problem : file.problems) LogError(problem);

        DestroyRoots(false);
        ObjectLife::FreeDestroyed();
        sceneName = SceneFile::GetName(request->path);
        std::vector<SceneObject*> roots;
        for (auto& root : file.objects) {
            roots.push_back(root.get());
            ObjectTree::Attach(std::move(root), nullptr);
        }
        ObjectLife::Create(roots);
        Scene::EventLoaded()();
    }
}
