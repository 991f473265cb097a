#include "scene/Scene.h"

#include <optional>

#include "base/Folders.h"
#include "base/Logging.h"
#include "scene/ObjectLife.h"
#include "scene/ObjectTree.h"
#include "scene/SceneChange.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

namespace {

std::string sceneName;
std::optional<std::string> nextPath;

void DestroyRoots(bool isPersistentToo) {
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : Scene::GetRoots()) roots.emplace_back(root);
    for (const auto& root : roots) {
        if (root && (isPersistentToo || !root->IsPersistent())) root->Destroy();
    }
}

std::string NameOf(const std::string& path) {
    const auto slash = path.find_last_of('/');
    const auto name = path.substr(slash == std::string::npos ? 0 : slash + 1);
    return name.substr(0, name.find_last_of('.'));
}

}  // namespace

std::vector<SceneObject*> Scene::GetRoots() { return ObjectTree::GetTop().GetChildren(); }
const std::string& Scene::GetName() { return sceneName; }

void Scene::Load(std::string_view name) {
    LoadFile(Folders::FindAsset("scenes/" + std::string(name) + ".xml"));
}
void Scene::LoadFile(std::string_view path) { nextPath = path; }

Event<>& Scene::EventLoaded() {
    static Event<> event;
    return event;
}

void Scene::Clear() {
    nextPath.reset();
    DestroyRoots(true);
    ObjectLife::FreeDestroyed();
    Template::ForgetAll();
}

void SceneChange::Apply() {
    while (nextPath) {
        const std::string path = std::move(*nextPath);
        nextPath.reset();
        auto file = SceneFile::Read(path);
        for (const std::string& problem : file.problems) LogError(problem);

        DestroyRoots(false);
        ObjectLife::FreeDestroyed();
        sceneName = NameOf(path);
        std::vector<SceneObject*> roots;
        for (auto& root : file.objects) {
            roots.push_back(root.get());
            ObjectTree::Attach(std::move(root), nullptr);
        }
        ObjectLife::Create(roots);
        Scene::EventLoaded()();
    }
}
