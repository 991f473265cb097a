#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/FieldType.h"

class SceneObject;

// Objects built from a file under assets/templates. They are data: nothing of them runs, is drawn or is found
// until `SceneObject::Copy` makes a living copy.
class Template {
public:
    Template() = default;
    explicit Template(std::shared_ptr<SceneObject> objects);

    // By the name of its file, and its parameters if any are set: "BookTile(query=ShelfAll, depth=2)". Throws
    // with the nearest known name when there is no such file; none, and an error line, when it can't be read.
    static Template Find(std::string_view name);
    // The same, but only read when it is first looked into: fields name much that is seldom needed.
    static Template FindLater(std::string_view name);

    static void ForgetAll();

    std::string GetName() const;  // that it was found by

    explicit operator bool() const { return Get() != nullptr; }
    const SceneObject& operator*() const {
        const SceneObject* objects = Get();
        if (!objects) throw NullReference();
        return *objects;
    }
    const SceneObject* operator->() const { return &**this; }
    bool operator==(const Template&) const = default;

private:
    struct Source;
    using Sources = std::map<std::string, std::shared_ptr<Source>, std::less<>>;

    static Sources& GetSources();
    const SceneObject* Get() const;

    std::shared_ptr<Source> mSource;
};

template <>
struct ValueForm<Template> {
    static constexpr const char* name = "template";
    static Value ToValue(const Template& source);
    static bool FromValue(const Value& value, Template& target);
};
