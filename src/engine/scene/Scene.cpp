#include "scene/Scene.h"

#include "base/Folders.h"
#include "base/Logging.h"
#include "scene/ObjectLife.h"
#include "scene/ObjectTree.h"
#include "scene/SceneBuilder.h"
#include "scene/SceneChange.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

namespace {

std::string sceneName;
std::shared_ptr<SceneChange::Request> next;

void DestroyRoots(bool isPersistentToo) {
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : Scene::GetRoots()) roots.emplace_back(root);
    for (const auto& root : roots) {
        if (root && (isPersistentToo || !root->IsPersistent())) root->Destroy();
    }
}

}  // namespace

std::vector<SceneObject*> Scene::GetRoots() { return ObjectTree::GetTop().GetChildren(); }
const std::string& Scene::GetName() { return sceneName; }

void Scene::Load(std::string_view name) { LoadFile(SceneChange::FindScene(name)); }
void Scene::LoadFile(std::string_view path) {
    SceneChange::Ask(std::make_shared<SceneChange::Request>(std::string(path), true));
}

Event<>& Scene::EventLoaded() {
    static Event<> event;
    return event;
}

void Scene::Clear() {
    SceneChange::Ask(nullptr);
    DestroyRoots(true);
    ObjectLife::FreeDestroyed();
    Template::ForgetAll();
}

std::string SceneChange::FindScene(std::string_view name) {
    return Folders::FindAsset("scenes/" + std::string(name) + ".xml");
}

void SceneChange::Ask(std::shared_ptr<Request> request) {
    if (next && next != request) next->isDone = true;
    next = std::move(request);
}

void SceneChange::Apply() {
    while (next && next->isRead) {
        const auto request = std::move(next);
        request->isDone = true;
        auto file = SceneBuilder(request->path, request->source).BuildScene();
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
