#pragma once

#include <memory>
#include <string_view>

#include "base/FieldType.h"

class SceneObject;

// Objects built from a file under assets/templates. They are data: nothing of them runs, is drawn or is found
// until `SceneObject::Copy` makes a living copy.
class Template {
public:
    Template() = default;
    explicit Template(std::shared_ptr<SceneObject> objects) : mObjects(std::move(objects)) {}

    // By the name of its file. Throws with the nearest known name when there is no such file; none, and an
    // error line, when it can't be read.
    static Template Find(std::string_view name);

    static void ForgetAll();

    explicit operator bool() const { return mObjects != nullptr; }
    const SceneObject& operator*() const {
        if (!mObjects) throw NullReference();
        return *mObjects;
    }
    const SceneObject* operator->() const { return &**this; }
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
