/*
 * Takes objects and components through creation, switching on and off, and destruction, calling
 * their callbacks in a fixed order. Since a callback may change the tree, the steps work on lists
 * of Refs gathered beforehand and test each one just before use. Destroyed things leave the tree
 * at once but move to two lists that own them until FreeDestroyed is called. Until then their
 * flags can still be read, which the code does after callbacks return.
 */
#include "scene/ObjectLife.h"

#include "scene/CallGuarded.h"
#include "scene/ObjectTree.h"
#include "scene/SceneHandlers.h"
#include "scene/SceneObject.h"
#include "scene/ShapeValues.h"
#include "ui/RectTransform.h"

namespace {

// Destroy reads its object after callbacks that may have destroyed it, so the memory has to
// outlast the call.
std::vector<std::unique_ptr<SceneObject>> destroyedObjects;
std::vector<std::unique_ptr<Component>> destroyedComponents;

// A list of its own, because callbacks may add or remove components while it is being walked.
std::vector<Ref<Component>> ComponentsBelow(const SceneObject& object) {
    std::vector<Ref<Component>> components;
    for (Component* component : object.GetAllBelow<Component>()) components.emplace_back(component);
    return components;
}

}  // namespace

// Goes in stages over all the objects given: handlers of every subtree are subscribed before the
// first OnCreate, and the OnCreate calls are done before anything is switched on.
void ObjectLife::Create(const std::vector<SceneObject*>& objects) {
    std::vector<Ref<SceneObject>> references;
    std::vector<Ref<Component>> components;
    for (SceneObject* object : objects) {
        // Comes first, so that OnCreate finds the values for the current device.
        ShapeValues::Switch(*object, GetDeviceShape());
        ObjectTree::ForEach(*object, [](SceneObject& each) {
            // The exchange makes sure that an object created before isn't subscribed twice.
            if (!std::exchange(each.mIsCreated, true)) SceneHandlers::Subscribe(each);
        });
        references.emplace_back(object);
        for (auto& component : ComponentsBelow(*object)) components.push_back(std::move(component));
    }
    for (const auto& component : components) {
        // An earlier OnCreate may have destroyed this component or created it already.
        if (component && !component->mIsCreated) {
            component->mIsCreated = true;
            CallGuarded(*component, [&] { component->OnCreate(); });
        }
    }
    for (const auto& object : references) {
        if (object) RefreshActivation(*object);
    }
}

void ObjectLife::Create(Component& component) {
    if (component.mIsCreated) return;
    const Ref<Component> reference(&component);
    // Set before the callback, so a nested call for the same component returns at once.
    component.mIsCreated = true;
    CallGuarded(component, [&] { component.OnCreate(); });
    if (reference) component.SetRunning(component.GetObject().IsActiveInTree() && component.mIsEnabled);
}

void ObjectLife::RefreshActivation(SceneObject& object) {
    const SceneObject* parent = object.mParent;
    const bool isAlive = object.mIsCreated && !object.mIsEnding;
    // An object is active if its own flag is set and its parent is active in the tree. A detached
    // object has no parent and is therefore inactive.
    const bool isActive = isAlive && object.mIsActive && parent && parent->mIsActiveInTree;
    // Ends the walk here, so a change to a child's own flag needs a call on that child.
    if (object.mIsActiveInTree == isActive) return;
    object.mIsActiveInTree = isActive;
    ObjectTree::SetChanged();

    std::vector<Ref<Component>> components;
    for (const auto& component : object.mComponents) components.emplace_back(component.get());
    std::vector<Ref<SceneObject>> children;
    for (const auto& child : object.mChildren) children.emplace_back(child.get());

    for (const auto& component : components) {
        if (component && component->mIsCreated) {
            // Reads the member and not `isActive`: a callback before this one may have switched
            // the object again.
            if (!object.mIsActiveInTree) component->StopRoutines();
            component->SetRunning(object.mIsActiveInTree && component->mIsEnabled);
        }
    }
    for (const auto& child : children) {
        if (child) RefreshActivation(*child);
    }
}

void ObjectLife::Destroy(SceneObject& object) {
    if (object.mIsEnding) return;
    // Set before RefreshActivation, which then counts the object as not alive and switches the
    // whole subtree off ahead of any OnDestroy.
    object.mIsEnding = true;
    RefreshActivation(object);

    // OnDestroy may still add to the subtree, and what is added has a life to end too.
    for (bool isComplete = false; !isComplete;) {
        isComplete = true;
        for (const auto& component : ComponentsBelow(object)) {
            if (component && !component->mIsEnding) {
                End(*component);
                isComplete = false;
            }
        }
    }
    if (!object.IsAlive()) return;  // went with a parent that a callback destroyed

    // No callbacks are left to run by now, so the whole subtree can be marked as ended in one
    // walk.
    ObjectTree::ForEach(object, [](SceneObject& each) {
        for (const auto& component : each.mComponents) component->EndLife();
        each.mIsEnding = true;
        each.EndLife();
    });
    destroyedObjects.push_back(ObjectTree::Detach(object));
}

void ObjectLife::Destroy(Component& component) {
    if (component.mIsEnding) return;
    // Switches it off before it ends, so that OnDisable comes ahead of OnDestroy.
    component.SetRunning(false);
    if (component.mIsEnding) return;  // destroyed by its own OnDisable
    End(component);
    // OnDestroy may have destroyed the object that holds this component, which then has been dealt
    // with along with it.
    if (!component.IsAlive()) return;
    component.EndLife();
    auto& siblings = component.mObject->mComponents;
    // Looked up after the callbacks, as they may have changed the list.
    const auto place = std::find_if(siblings.begin(), siblings.end(),
                                    [&](auto& other) { return other.get() == &component; });
    destroyedComponents.push_back(std::move(*place));
    siblings.erase(place);
    component.GetRect().OnComponentsChanged();
    ObjectTree::SetChanged();
}

void ObjectLife::End(Component& component) {
    component.mIsEnding = true;
    // OnDestroy is the counterpart of OnCreate: without the one the other isn't called.
    if (component.mIsCreated) CallGuarded(component, [&] { component.OnDestroy(); });
}

void ObjectLife::FreeDestroyed() {
    // Destructors may destroy further objects.
    while (!destroyedComponents.empty() || !destroyedObjects.empty()) {
        // Both lists are emptied before anything is freed, so destructors add to fresh lists and
        // the loop takes those next. Locals die in reverse order, which is why the components are
        // declared second.
        const auto objects = std::exchange(destroyedObjects, {});
        const auto components = std::exchange(destroyedComponents, {});  // go first: they know their objects
    }
}
