#pragma once

#include <memory>
#include <string_view>

#include "base/FieldType.h"

class SceneObject;

// Objects built from a file under assets/templates. They are data: nothing of them runs, is drawn or is found until
// `SceneObject::Copy` makes a living copy.
class Template {
public:
    Template() = default;
    explicit Template(std::shared_ptr<SceneObject> objects) : mObjects(std::move(objects)) {}

    // By the name of its file; none, and an error line, when there is none.
    static Template Find(std::string_view name);

    static void ForgetAll();

    explicit operator bool() const { return mObjects != nullptr; }
    const SceneObject& operator*() const { return *mObjects; }
    const SceneObject* operator->() const { return mObjects.get(); }
    bool operator==(const Template&) const = default;

private:
    std::shared_ptr<SceneObject> mObjects;
};

template <>
struct ValueForm<Template> {
    static constexpr const char* name = "template";
    static Value ToValue(const Template& source);
    static bool FromValue(const Value& value, Template& target);
};
