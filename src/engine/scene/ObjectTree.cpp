/*
 * Links objects into the living tree and takes them out again, handing over ownership through
 * unique_ptrs. Every change raises a counter that callers can compare with the value they saw
 * last. Running the life cycle is not done here: attaching neither creates nor activates an
 * object.
 */
#include "scene/ObjectTree.h"

#include "scene/ObjectCopier.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

std::uint64_t version = 0;

}  // namespace

SceneObject& ObjectTree::GetTop() {
    static SceneObject& top = [&]() -> SceneObject& {
        static std::unique_ptr<SceneObject> object(new SceneObject(""));
        // The top passes for created and active, otherwise no root below it could become active.
        object->mIsCreated = object->mIsActiveInTree = true;
        return *object;
    }();
    return top;
}

std::unique_ptr<SceneObject> ObjectTree::CreateDetached(std::string name) {
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

std::unique_ptr<SceneObject> ObjectTree::CopyDetached(const SceneObject& source) {
    return ObjectCopier::Copy(source);
}

// A null parent means the top. The parent is set before OnPlaceChanged, so the rectangle can
// already see its new surroundings.
void ObjectTree::Attach(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    if (!parent) parent = &GetTop();
    object->mParent = parent;
    SceneObject& attached = *parent->mChildren.emplace_back(std::move(object));
    attached.mRect->OnPlaceChanged();
    SetChanged();
}

std::unique_ptr<SceneObject> ObjectTree::Detach(SceneObject& object) {
    // Called while the parent is still set, so the rectangle can see the place it is leaving.
    object.mRect->OnPlaceChanged();
    // Needs an object that has a parent; a detached one must not be passed.
    auto& siblings = object.mParent->mChildren;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](auto& other) { return other.get() == &object; });
    auto detached = std::move(*place);
    siblings.erase(place);
    object.mParent = nullptr;
    SetChanged();
    return detached;
}

// `visit` must not add or remove children in the lists being walked, as that would invalidate the
// iterators.
void ObjectTree::ForEach(SceneObject& object, const std::function<void(SceneObject&)>& visit) {
    visit(object);
    for (const auto& child : object.mChildren) ForEach(*child, visit);
}

std::uint64_t ObjectTree::GetVersion() { return version; }
void ObjectTree::SetChanged() { ++version; }
