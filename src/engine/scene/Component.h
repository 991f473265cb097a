#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "scene/Routine.h"

class RectTransform;
class SceneObject;

// One ability of a scene object. Derived classes name `Component` (or a class that derives from it) as their
// first base, and register themselves with `REGISTER_COMPONENT` so that scene files know them.
class Component : public Subscriber {
public:
    ~Component() override;

    SceneObject& GetObject() const { return *mObject; }
    RectTransform& GetRect() const;
    const std::string& GetName() const;    // of the object
    std::string GetPath() const override;  // "Page/Cat:Image"

    // Switched off, a component has no frame, hit, drawing or layout, but can still be called.
    bool IsEnabled() const { return mIsEnabled; }
    void SetEnabled(bool isEnabled);
    // Whether it is switched on and its object is active.
    bool IsRunning() const { return mIsRunning; }

    virtual void Describe(Fields& fields);

    // The described operation by that name, for callers that know no more than the name.
    bool HasOperation(std::string_view operation) const;
    Value Call(std::string_view operation, const Value::List& arguments = {});
    // Calls the described operation by that name after some game time, also when the object is inactive then.
    void CallLater(std::string_view operation, float seconds, Value argument = {});
    void CancelCalls(std::string_view operation);
    void CancelCalls();
    bool IsCallPending(std::string_view operation) const;

    // Runs the routine up to its first wait. Refused on an inactive object.
    RoutineId StartRoutine(Routine routine);
    void StopRoutine(RoutineId id);
    void StopRoutines();

    void Destroy();

protected:
    Component() = default;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnFrame() { mHasFrames = false; }  // called no more unless overridden
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // After described fields were set: by a scene file, a clip, a copy, the driver or `Change`.
    virtual void OnFieldsSet() {}
    // What setters do.
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        if (field == value) return;
        field = std::move(value);
        OnFieldsSet();
    }

    // Of a kind that an object can have only once, the one that it has already.
    virtual Component* FindFirst() const { return nullptr; }

private:
    friend class SceneObject;
    friend class ObjectLife;
    friend class ObjectCopier;
    friend class ComponentFrames;
    friend class Member;
    friend struct AuthoredData;

    void SetRunning(bool isRunning);

    SceneObject* mObject = nullptr;
    bool mIsEnabled = true;
    bool mIsCreated = false;
    bool mIsRunning = false;
    bool mIsStarted = false;
    bool mIsEnding = false;
    bool mHasFrames = true;
};
