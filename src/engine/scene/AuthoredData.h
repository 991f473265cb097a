#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "base/Value.h"
#include "scene/DeviceShape.h"

class Component;
class SceneObject;

// A field of a component in which a file names another object.
struct Link {
    Ref<Component> source;
    std::string field;  // a `FieldPath`
    std::string text;   // as written
    std::shared_ptr<const std::string> file;
    int line = 0;
};

// "When `source` raises the event in `field`, call `operation` of `target`."
struct SceneHandler : Link {
    Ref<Subscriber> target;  // an object or a component
    std::string operation;
    Value argument;       // nothing: the event's own are passed on
    bool isOpen = false;  // a name in it has not been found yet
};

// What a field holds on one shape of device only.
struct ShapeValue {
    Ref<Subscriber> owner;  // the object or one of its components
    std::string field;      // a `FieldPath`
    DeviceShape shape = DeviceShape::Phone;
    std::shared_ptr<void> value;
    std::shared_ptr<void> replaced;  // what the field held before, while the value is in it
};

// What scene files say of an object beyond the values of its fields. Copies carry it over.
struct AuthoredData {
    bool isScreen = false;
    bool isCopy = false;  // of a template, made at run time
    std::vector<Link> openReferences;
    std::vector<SceneHandler> handlers;
    std::vector<ShapeValue> shapeValues;

    static AuthoredData& Of(SceneObject& object);
    static AuthoredData* Find(const SceneObject& object);

    // The field gets a new value: what was said of it and its parts no longer holds.
    static void Forget(const SceneObject& object, const Subscriber& owner, std::string_view field);

    static void TellFieldsSet(Component& component);
};
