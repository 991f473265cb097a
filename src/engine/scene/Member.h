#pragma once

#include <string_view>

#include "base/Fields.h"

class Component;
class SceneObject;

// A described field or operation of an object or of one of its components, as clips and the test driver name
// it: "Image.color", or "color" for the first that has it.
class Member {
public:
    // Throw with the nearest known name when there is none.
    static Member FindField(SceneObject& object, std::string_view name);
    static Member FindOperation(SceneObject& object, std::string_view name);

    explicit operator bool() const { return static_cast<bool>(mOwner); }  // false once its owner is gone
    bool operator==(const Member& other) const {
        return mInstance == other.mInstance && mField == other.mField;
    }

    const Field& GetField() const { return *mField; }
    Value Get() const { return mField->Get(mInstance); }
    void Read(const Field::Use& use) const { mField->Read(mInstance, use); }
    bool Set(const Value& value) const;  // and tells the component
    Value Call(const Value::List& arguments) const { return mField->Call(mInstance, arguments); }

    // Whether it is the flag that activates this object or one above it.
    bool IsActivationOf(const SceneObject& object) const;

private:
    static Member Find(SceneObject& object, std::string_view name, bool isOperation);

    const Field* mField = nullptr;
    Ref<Subscriber> mOwner;
    Component* mComponent = nullptr;  // none for members of the object itself
    void* mInstance = nullptr;
};
