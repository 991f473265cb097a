/*
 * Holds the state of a component and passes its other work on: delayed calls, routines and
 * destruction go to their own modules, names and paths to the object. Switching goes through
 * `SetEnabled` to `SetRunning`, which calls the hooks guarded. Operations are looked up by name in
 * the table of described fields.
 */
#include "scene/Component.h"

#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/DelayedCalls.h"
#include "scene/ObjectLife.h"
#include "scene/ObjectTree.h"
#include "scene/Routines.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

Component::~Component() = default;

RectTransform& Component::GetRect() const { return mObject->GetRect(); }
const std::string& Component::GetName() const { return mObject->GetName(); }

std::string Component::GetPath() const {
    const ComponentType* type = ComponentType::Find(*this);
    return mObject->GetPath() + ":" + (type ? type->GetName() : "component");
}

void Component::SetEnabled(bool isEnabled) {
    if (mIsEnabled == isEnabled) return;
    mIsEnabled = isEnabled;
    mObject->GetRect().OnComponentsChanged();
    // Before creation only the flag is kept, and no hook runs. Later, an enabled component under
    // an inactive object still doesn't run.
    if (mIsCreated) SetRunning(mObject->IsActiveInTree() && mIsEnabled);
}

void Component::SetRunning(bool isRunning) {
    if (mIsRunning == isRunning) return;
    // Set before the hook runs, which may switch the component again: an `OnEnable` that calls
    // `SetEnabled(false)` gets its `OnDisable` at once, while a repeated call with the same state
    // does nothing.
    mIsRunning = isRunning;
    ObjectTree::SetChanged();
    CallGuarded(*this, [&] { isRunning ? OnEnable() : OnDisable(); });
}

void Component::Describe(Fields& fields) {
    fields.Property("enabled", &Component::IsEnabled, &Component::SetEnabled)
        .Operation("SetEnabled", &Component::SetEnabled);
}

bool Component::HasOperation(std::string_view operation) const {
    // False for an unknown name and also for a field that is no operation.
    const Field* field = Fields::TableOf(*this).Find(operation);
    return field && field->IsOperation();
}

Value Component::Call(std::string_view operation, const Value::List& arguments) {
    // This check is what allows the next line to use the found field without testing for null.
    if (!HasOperation(operation)) throw std::invalid_argument("no operation " + std::string(operation));
    return Fields::TableOf(*this).Find(operation)->Call(this, arguments);
}

void Component::CallLater(std::string_view operation, float seconds, Value argument) {
    DelayedCalls::Add(*this, operation, seconds, std::move(argument));
}
void Component::CancelCalls(std::string_view operation) { DelayedCalls::Cancel(*this, operation); }
void Component::CancelCalls() { DelayedCalls::CancelAll(*this); }
bool Component::IsCallPending(std::string_view operation) const {
    return DelayedCalls::IsPending(*this, operation);
}

RoutineId Component::StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
void Component::StopRoutine(RoutineId id) { Routines::Stop(*this, id); }
void Component::StopRoutines() { Routines::StopAll(*this); }

void Component::Destroy() { ObjectLife::Destroy(*this); }
