/*
 * Looks up a field or operation by name, on the object first and then on its components in order,
 * and keeps its description together with the instance it applies to. The owner is held in a
 * reference as well, so that a member can tell when that instance is gone.
 */
#include "scene/Member.h"

#include "scene/ComponentType.h"
#include "scene/NearestName.h"
#include "scene/SceneObject.h"

Member Member::FindField(SceneObject& object, std::string_view name) { return Find(object, name, false); }
Member Member::FindOperation(SceneObject& object, std::string_view name) { return Find(object, name, true); }

Member Member::Find(SceneObject& object, std::string_view name, bool isOperation) {
    // "Image.color" is split into "Image" and "color". With a type given, the object's own members
    // are left out.
    const auto dot = name.find('.');
    const auto type = dot == std::string_view::npos ? std::string_view() : name.substr(0, dot);
    const auto member = dot == std::string_view::npos ? name : name.substr(dot + 1);

    Member found;
    std::vector<std::string> known;
    const auto look = [&](const FieldTable& table, Subscriber& owner, void* instance) {
        const Field* field = table.Find(member);
        for (std::string& each : table.GetNames(isOperation)) known.push_back(std::move(each));
        if (!field || field->IsOperation() != isOperation) return false;
        found.mField = field;
        found.mOwner = &owner;
        found.mInstance = instance;
        return true;
    };
    if (type.empty() && look(Fields::TableOf(object), object, &object)) return found;
    for (Component* component : object.GetComponents()) {
        const ComponentType* componentType = ComponentType::Find(*component);
        if (!type.empty() && (!componentType || componentType->GetName() != type)) continue;
        // Set before the look: after a miss the next component overwrites it, or the search ends
        // in an error.
        found.mComponent = component;
        if (look(Fields::TableOf(*component), *component, component)) return found;
    }
    FailUnknown(isOperation ? "operation" : "field", name, known);
}

bool Member::Set(const Value& value) const {
    if (!mField->Set(mInstance, value)) return false;
    if (mComponent) mComponent->OnFieldsSet();
    return true;
}

bool Member::IsActivationOf(const SceneObject& object) const {
    // Without a component the instance is the object itself, so the check for one must come before
    // the cast.
    return !mComponent && mField->name == "active" &&
           object.IsBelow(*static_cast<const SceneObject*>(mInstance));
}
