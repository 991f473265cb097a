/*
 * Connects events to operations by name. CheckEvent compares the types that an event passes with
 * those that the operation takes, and Subscribe adds a callback for the handlers stored in an
 * object's authored data. When the event is raised, Call looks the operation up, adapts the
 * arguments and runs it on the target.
 */
#include "scene/SceneHandlers.h"

#include "base/CastToBase.h"
#include "scene/AuthoredData.h"
#include "scene/CallGuarded.h"
#include "scene/FieldPath.h"
#include "scene/SceneObject.h"

namespace {

using Kind = ArgumentType::Kind;

// Either way: an event may pass a model as its base class.
bool AreRelated(const ArgumentType& one, const ArgumentType& other) {
    void* none = nullptr;
    return one.type && other.type &&
           (CastToBase(*one.type, *other.type, none) || CastToBase(*other.type, *one.type, none));
}

bool IsPlain(Kind kind) { return kind == Kind::Number || kind == Kind::Text || kind == Kind::Form; }
bool MayBeObject(Kind kind) { return kind == Kind::Object || kind == Kind::Interface; }

// The order of the tests matters, from the most lenient to the strictest. Text goes with any plain
// kind, so a number can be passed to a text parameter and the reverse, but a number can't be
// passed to a form; two forms must be related.
bool CanPass(const ArgumentType& given, const ArgumentType& taken) {
    if (given.kind == Kind::Any || taken.kind == Kind::Any) return true;
    if (IsPlain(given.kind) && IsPlain(taken.kind)) {
        if (given.kind == Kind::Text || taken.kind == Kind::Text) return true;
        return given.kind == taken.kind && (given.kind == Kind::Number || AreRelated(given, taken));
    }
    // Lists are judged by their items: a list of numbers fits a list of texts.
    if (given.kind == Kind::List && taken.kind == Kind::List) return CanPass(*given.item, *taken.item);
    // Accepted without comparing types, because Adapt can still swap an object for one of its
    // components when the call is made.
    if (MayBeObject(given.kind) && MayBeObject(taken.kind)) return true;
    // What is only lent for the call must not be kept.
    if (taken.kind == Kind::Shared && given.kind != Kind::Shared) return false;
    return AreRelated(given, taken);
}

// An object stands for its components, and a component for its object and their other components.
void Adapt(Value& argument, const OperationParameter& parameter) {
    Subscriber* given = argument.ToObject();
    if (!given || parameter.takes(argument)) return;
    auto* component = dynamic_cast<Component*>(given);
    auto* object = component ? &component->GetObject() : dynamic_cast<SceneObject*>(given);
    if (!object) return;
    argument = object;
    // The object itself is tried first, then its components in order. Once one fits, the test
    // fails for the rest and the argument stays.
    for (Component* each : object->GetComponents()) {
        if (!parameter.takes(argument)) argument = each;
    }
}

// The target must have the operation, since the result of Find is used untested. Arguments beyond
// the operation's parameters are left as they are.
void Call(Subscriber& target, const std::string& name, Value::List arguments) {
    const Field& operation = *FieldPath::GetTable(target).Find(name);
    for (std::size_t i = 0; i < std::min(arguments.size(), operation.parameters.size()); ++i) {
        Adapt(arguments[i], operation.parameters[i]);
    }
    if (auto* component = dynamic_cast<Component*>(&target)) {
        operation.Call(component, arguments);
    } else {
        // A target that isn't a component is taken to be a SceneObject.
        operation.Call(static_cast<SceneObject*>(&target), arguments);
    }
}

void Add(const SceneHandler& handler) {
    // Holds its own copies and so doesn't depend on the handler staying where it is. If the target
    // has gone by the time of the event, nothing happens. An argument of the handler's own
    // replaces the whole list that the event passes.
    auto call = [target = handler.target, operation = handler.operation,
                 argument = handler.argument](const Value::List& arguments) {
        if (target) Call(*target, operation, argument ? Value::List{argument} : arguments);
    };
    const auto event = FieldPath::Find(*handler.source, handler.field);
    static_cast<const HandlersType&>(*event.type).Add(event.field, *handler.source, std::move(call));
}

}  // namespace

void SceneHandlers::CheckEvent(const SceneHandler& handler, bool hasOwnArgument) {
    const auto event = FieldPath::Find(*handler.source, handler.field);
    if (!event.field)
        throw std::runtime_error(handler.field + " is inside a property and can't have handlers");
    // With an argument of its own the handler ignores what the event passes, so there are no types
    // to compare.
    if (hasOwnArgument) return;
    const auto given = static_cast<const HandlersType&>(*event.type).GetArguments();
    const auto taken = FieldPath::GetTable(*handler.target).Find(handler.operation)->parameters;
    // Compares as many as both sides have: an event with two arguments can call an operation that
    // takes one.
    for (std::size_t i = 0; i < std::min(given.size(), taken.size()); ++i) {
        if (!CanPass(given[i], *taken[i].type))
            throw std::runtime_error(handler.operation + " can't take what " + handler.field + " passes");
    }
}

void SceneHandlers::Subscribe(SceneObject& object) {
    const AuthoredData* data = AuthoredData::Find(object);
    if (!data) return;
    for (const SceneHandler& handler : data->handlers) {
        // Guarded: in a copy, the list item that had the event may be gone.
        if (!handler.isOpen && handler.source) CallGuarded(*handler.source, [&] { Add(handler); });
    }
}
