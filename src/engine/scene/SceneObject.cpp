/*
 * Implements the nodes of the object tree: making and copying them, finding them by name, moving
 * them about and adding components. A node owns its children and components, while a hidden top
 * node is the parent of the roots. Work on the tree goes through ObjectTree and the coming alive,
 * activation and end of objects through ObjectLife. Objects may exist as mere data, and mIsCreated
 * tells whether one has begun to live.
 */
#include "scene/SceneObject.h"

#include "base/Logging.h"
#include "scene/AuthoredData.h"
#include "scene/ComponentType.h"
#include "scene/Links.h"
#include "scene/ObjectCopier.h"
#include "scene/ObjectLife.h"
#include "scene/ObjectTree.h"
#include "ui/RectTransform.h"

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    std::unique_ptr<SceneObject> object(new SceneObject(std::move(name)));
    SceneObject& created = *object;
    ObjectTree::Attach(std::move(object), parent);
    // Below a parent that is still data, the new object stays data too.
    if (created.mParent->mIsCreated) ObjectLife::Create(created);
    return created;
}

SceneObject& SceneObject::Copy(const Template& source, SceneObject* parent) { return source->Copy(parent); }

SceneObject& SceneObject::Copy(SceneObject* parent) const {
    auto object = ObjectCopier::Copy(*this);
    SceneObject& copy = *object;
    ObjectTree::Attach(std::move(object), parent);
    if (!copy.mParent->mIsCreated) return copy;
    // The source is data, such as a template, whose links may have stayed open. They are resolved
    // against the living roots before the copy is created. What can't be found is logged, and the
    // copy is kept.
    if (!mIsCreated) {
        AuthoredData::Of(copy).isCopy = true;
        const NameSearch search{.roots = ObjectTree::GetTop().GetChildren()};
        for (const auto& problem : Links::Resolve(copy, search, Links::Unknown::IsProblem))
            LogError(problem.text);
    }
    ObjectLife::Create(copy);
    return copy;
}

SceneObject::SceneObject(std::string name) : mName(std::move(name)) {
    // mRect is still null while this component is added, which is why AddBuilt tests it.
    mRect = &static_cast<RectTransform&>(AddBuilt(std::make_unique<RectTransform>()));
}

SceneObject::~SceneObject() = default;

void SceneObject::Describe(Fields& fields) {
    fields("name", mName)
        .Property("active", &SceneObject::IsActive, &SceneObject::SetActive)
        .Value("isActiveInTree", &SceneObject::IsActiveInTree)
        .Operation("SetActive", &SceneObject::SetActive)
        .Operation("SetAsLastSibling", &SceneObject::SetAsLastSibling)
        .Operation("Destroy", &SceneObject::Destroy);
}

std::string SceneObject::GetPath() const {
    const SceneObject* parent = GetParent();
    return parent ? parent->GetPath() + "/" + mName : mName;
}

// The top node is hidden from callers, so null means a root. mParent itself still points to the
// top, and code here follows it without a test.
SceneObject* SceneObject::GetParent() const { return mParent == &ObjectTree::GetTop() ? nullptr : mParent; }

std::vector<SceneObject*> SceneObject::GetChildren() const {
    std::vector<SceneObject*> children;
    children.reserve(mChildren.size());
    for (const auto& child : mChildren) children.push_back(child.get());
    return children;
}

// Takes the path one name at a time and goes back when a branch fails: for "A/B", a first child A
// without a B doesn't keep a second A from being searched.
SceneObject* SceneObject::FindChild(std::string_view path) const {
    const auto slash = path.find('/');
    const auto name = path.substr(0, slash);
    for (const auto& child : mChildren) {
        if (child->mName != name) continue;
        if (slash == std::string_view::npos) return child.get();
        if (SceneObject* found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// Searches in depth: a match below an earlier child comes before a later direct child of the same
// name.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
    for (const auto& child : mChildren) {
        if (child->mName == name) return child.get();
        if (SceneObject* found = child->FindBelow(name)) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindNear(std::string_view name) const {
    return NameSearch{.roots = {}, .entersCopies = true}.Find(*this, name);
}

std::size_t SceneObject::GetSiblingIndex() const {
    const auto& siblings = mParent->mChildren;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](auto& other) { return other.get() == this; });
    return static_cast<std::size_t>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index) {
    auto& siblings = mParent->mChildren;
    const auto place = siblings.begin() + static_cast<std::ptrdiff_t>(GetSiblingIndex());
    // An index past the end means the last place. The list holds at least this object, so size() -
    // 1 can't wrap around.
    const auto target = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (place == target) return;
    // Rotating shifts the objects between and keeps their order. In A B C D, moving A to 2 gives B
    // C A D, and moving D to 1 gives A D B C.
    if (place < target) {
        std::rotate(place, place + 1, target + 1);
    } else {
        std::rotate(target, place, place + 1);
    }
    mRect->OnPlaceChanged();
    ObjectTree::SetChanged();
}

void SceneObject::SetParent(SceneObject& parent, bool keepsPlace) {
    // IsBelow also counts an object as below itself, so this refuses the object as its own parent
    // too.
    if (parent.IsBelow(*this)) throw std::invalid_argument("an object can't be put below itself");
    if (&parent == mParent) return;
    // Must be read before the object leaves its old parent, to be restored under the new one.
    const auto place = mRect->GetPlace();
    ObjectTree::Attach(ObjectTree::Detach(*this), &parent);
    if (keepsPlace) mRect->SetPlace(place);
    // The new parent may be active where the old one was not, or the reverse.
    ObjectLife::RefreshActivation(*this);
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    const SceneObject* object = this;
    while (object && object != &other) object = object->mParent;
    return object != nullptr;
}

// The flag of `above` itself isn't asked, since the walk stops on reaching it. An inactive object
// on the way, or an `above` that is no ancestor, gives false.
bool SceneObject::IsActiveBelow(const SceneObject& above) const {
    const SceneObject* object = this;
    while (object && object != &above && object->mIsActive) object = object->mParent;
    return object == &above;
}

void SceneObject::SetActive(bool isActive) {
    if (mIsActive == isActive) return;
    mIsActive = isActive;
    mRect->OnPlaceChanged();
    ObjectLife::RefreshActivation(*this);
}

Component& SceneObject::Add(std::string_view type) {
    const ComponentType* found = ComponentType::Find(type);
    if (!found) throw std::invalid_argument("unknown component " + std::string(type));
    return AddBuilt(found->Create());
}

Component& SceneObject::AddBuilt(std::unique_ptr<Component> component) {
    // Set before FindFirst, so that the component already knows its object when it looks for
    // others there.
    component->mObject = this;
    if (Component* first = component->FindFirst()) {
        // The new component is dropped and the caller gets the existing one, so the result of
        // adding need not be a new component.
        if (typeid(*first) == typeid(*component)) return *first;
        throw std::logic_error(first->GetPath() + " leaves no room for another of its kind");
    }
    // The list holds pointers, so the reference stays good when it grows.
    Component& added = *mComponents.emplace_back(std::move(component));
    if (mRect) mRect->OnComponentsChanged();
    // On an object that is still data, the component waits and isn't created here.
    if (mIsCreated) {
        ObjectTree::SetChanged();
        ObjectLife::Create(added);
    }
    return added;
}

std::vector<Component*> SceneObject::GetComponents() const { return GetAll<Component>(); }

void SceneObject::Send(std::string_view operation, const Value::List& arguments) {
    // Gathered first, because an operation may add or destroy components. Those that have gone are
    // skipped, and those added meanwhile don't get this call.
    std::vector<Ref<Component>> components;
    for (Component* component : GetAllBelow<Component>()) components.emplace_back(component);
    for (const auto& component : components) {
        if (component && component->HasOperation(operation)) component->Call(operation, arguments);
    }
}

void SceneObject::Destroy() { ObjectLife::Destroy(*this); }
