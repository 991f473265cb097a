#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "scene/Component.h"
#include "scene/Template.h"

struct AuthoredData;

// A named node of the scene with components and children, which it owns. Everyone else holds a `Ref`.
class SceneObject final : public Subscriber {
public:
    // A new object with a `RectTransform`, last below `parent`, or a root of the scene without one.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    // Copies the present state of the described fields and the handlers set in scene files.
    static SceneObject& Copy(const Template& source, SceneObject* parent);
    SceneObject& Copy(SceneObject* parent) const;

    ~SceneObject() override;

    void Describe(Fields& fields);

    const std::string& GetName() const { return mName; }
    void SetName(std::string name) { mName = std::move(name); }
    std::string GetPath() const override;
    RectTransform& GetRect() const { return *mRect; }

    // The tree
    SceneObject* GetParent() const;  // none for the roots of the scene
    std::size_t GetChildCount() const { return mChildren.size(); }
    SceneObject& GetChild(std::size_t index) const { return *mChildren.at(index); }
    std::vector<SceneObject*> GetChildren() const;
    SceneObject* FindChild(std::string_view path) const;  // "Panel/Title", also below inactive objects
    SceneObject* FindBelow(std::string_view name) const;  // the first in tree order
    // What a scene file means by a name: this object, one below it, or else one below an ancestor; never
    // one inside another screen.
    SceneObject* FindNear(std::string_view name) const;
    std::size_t GetSiblingIndex() const;
    void SetSiblingIndex(std::size_t index);
    void SetAsLastSibling() { SetSiblingIndex(~std::size_t{0}); }
    // Keeps the place on screen, or else the local values.
    void SetParent(SceneObject& parent, bool keepsPlace);
    bool IsBelow(const SceneObject& other) const;  // an object is below itself

    // Activation
    bool IsActive() const { return mIsActive; }
    bool IsActiveInTree() const { return mIsActiveInTree; }
    // Whether this one is shown as soon as `above` is, which `IsActiveInTree` doesn't know while `above` is
    // being activated.
    bool IsActiveBelow(const SceneObject& above) const;
    void SetActive(bool isActive);

    // Components. Look-ups include inactive objects and this one, and give parents before children. Adding a
    // second one of a kind that an object can have only once returns the first.
    template <class T>
    T& Add() {
        return static_cast<T&>(AddBuilt(std::unique_ptr<Component>(new T)));
    }
    Component& Add(std::string_view type);  // by its registered name
    std::vector<Component*> GetComponents() const;
    template <class T>
    T* Get() const;
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* GetBelow() const;
    template <class T>
    std::vector<T*> GetAllBelow() const;
    template <class T>
    T* GetAbove() const;

    // Calls the described operation on every component of the subtree that has it.
    void Send(std::string_view operation, const Value::List& arguments = {});

    // Stays when another scene is loaded. Only for roots of the scene.
    void SetPersistent() { mIsPersistent = true; }
    bool IsPersistent() const { return mIsPersistent; }

    // From here on every reference reads as none; the memory stays until the end of the frame.
    void Destroy();

private:
    friend class ObjectLife;
    friend class ObjectCopier;
    friend class ObjectTree;
    friend class Component;
    friend struct AuthoredData;

    explicit SceneObject(std::string name);

    Component& AddBuilt(std::unique_ptr<Component> component);
    template <class Visit>
    bool Walk(const Visit& visit) const;

    std::string mName;
    SceneObject* mParent = nullptr;
    RectTransform* mRect = nullptr;
    std::vector<std::unique_ptr<Component>> mComponents;
    std::vector<std::unique_ptr<SceneObject>> mChildren;
    bool mIsActive = true;
    bool mIsActiveInTree = false;
    bool mIsCreated = false;  // false for templates
    bool mIsEnding = false;
    bool mIsPersistent = false;
    std::unique_ptr<AuthoredData> mAuthored;  // most objects have none
};

// Visits the components of this object and all below it, until `visit` answers true.
template <class Visit>
bool SceneObject::Walk(const Visit& visit) const {
    for (const auto& component : mComponents) {
        if (visit(*component)) return true;
    }
    for (const auto& child : mChildren) {
        if (child->Walk(visit)) return true;
    }
    return false;
}

template <class T>
T* SceneObject::Get() const {
    for (const auto& component : mComponents) {
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (const auto& component : mComponents) {
        if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
    }
    return all;
}

template <class T>
T* SceneObject::GetBelow() const {
    T* found = nullptr;
    Walk([&](Component& component) { return (found = dynamic_cast<T*>(&component)) != nullptr; });
    return found;
}

template <class T>
std::vector<T*> SceneObject::GetAllBelow() const {
    std::vector<T*> all;
    Walk([&](Component& component) {
        if (auto* found = dynamic_cast<T*>(&component)) all.push_back(found);
        return false;
    });
    return all;
}

template <class T>
T* SceneObject::GetAbove() const {
    for (const SceneObject* object = this; object; object = object->GetParent()) {
        if (T* found = object->Get<T>()) return found;
    }
    return nullptr;
}
