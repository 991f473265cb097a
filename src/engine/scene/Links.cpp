/*
 * Goes through an object and all below it, and points the references and handlers in their
 * authored data at real objects and components. A Resolver splits each text into its parts, lists
 * what the address can mean and takes the first candidate that fits. An empty list of candidates
 * means that the name is still open, and the link is kept for a later call. What is wrong is
 * thrown, caught per link and collected, so one pass reports every problem.
 */
#include "scene/Links.h"

#include "base/Words.h"
#include "scene/AuthoredData.h"
#include "scene/ComponentType.h"
#include "scene/FieldPath.h"
#include "scene/NearestName.h"
#include "scene/ObjectTree.h"
#include "scene/SceneHandlers.h"
#include "scene/SceneObject.h"

namespace {

// "Object", "Object:Component", or ":Component" for the nearest at or above.
struct Address {
    // The views point into the given text, which must outlive them. "Menu:Image" gives "Menu" and
    // "Image", "Menu" an empty type.
    explicit Address(std::string_view text) : name(text.substr(0, text.find(':'))) {
        if (name.size() < text.size()) type = text.substr(name.size() + 1);
    }
    std::string_view name;
    std::string_view type;
};

// "Address.Operation(argument)"
struct Call {
    // The argument is cut off first so that dots in it don't count; the last dot of the rest then
    // sets off the operation. "Menu:Panel.Show(a.b)" gives "Menu:Panel", "Show" and "a.b".
    // "Menu.Close()" has an argument that is empty, "Menu.Close" has none.
    explicit Call(std::string_view text) {
        if (const auto bracket = text.find('('); bracket != std::string_view::npos && text.ends_with(')')) {
            argument = TrimBlanks(text.substr(bracket + 1, text.size() - bracket - 2));
            text = TrimBlanks(text.substr(0, bracket));
        }
        const auto dot = text.rfind('.');
        if (dot == std::string_view::npos)
            throw std::runtime_error("not Object.Operation: " + std::string(text));
        address = text.substr(0, dot);
        operation = text.substr(dot + 1);
    }
    std::string_view address;
    std::string_view operation;
    std::optional<std::string_view> argument;
};

// What an address can mean, in order: the object and its components, or those of the type named.
using Candidates = std::vector<Subscriber*>;

Candidates ListCandidates(SceneObject& object, std::string_view type) {
    Candidates candidates;
    if (type.empty()) candidates.push_back(&object);
    for (Component* component : object.GetComponents()) {
        const ComponentType* known = ComponentType::Find(*component);
        if (type.empty() || (known && known->GetName() == type)) candidates.push_back(component);
    }
    return candidates;
}

// Each step answers false when a name is still open, and throws what is wrong.
class Resolver {
public:
    Resolver(SceneObject& object, const NameSearch& search, Links::Unknown unknown)
        : mObject(object), mSearch(search), mUnknown(unknown) {}

    bool Resolve(const Link& reference) const {
        const Candidates candidates = Find(reference.text);
        // Leaves before the field is touched, so an open reference changes nothing yet.
        if (candidates.empty()) return false;
        FieldPath::Write(*reference.source, reference.field, [&](const FieldType& outer, void* field) {
            const FieldType* type = &outer;
            // The path ends at the optional itself, so it needs a value before the reference in it
            // can be set.
            if (type->GetKind() == FieldType::Kind::Optional) {
                field = static_cast<const OptionalType&>(outer).Emplace(field);
                type = &static_cast<const OptionalType&>(outer).GetInner();
            }
            for (Subscriber* each : candidates) {
                // Set answers whether the field takes this candidate, so a plain "Menu" can mean
                // the object or the first of its components that fits.
                if (static_cast<const ReferenceType*>(type)->Set(field, each)) return;
            }
            FailType(reference.text);
        });
        return true;
    }

    bool Resolve(SceneHandler& handler) const {
        const Call call(handler.text);
        // A target found in an earlier call is kept when only the argument stayed open, so just
        // that is looked for again.
        if (!handler.target && !FindTarget(handler, call)) return false;
        // Relies on FindTarget, which picks only a target whose table has this operation.
        const auto parameters = FieldPath::GetTable(*handler.target).Find(handler.operation)->parameters;
        SceneHandlers::CheckEvent(handler, call.argument.has_value());
        if (!call.argument) return true;
        if (parameters.empty()) {
            // Empty brackets mean the same as none for an operation without parameters.
            if (call.argument->empty()) return true;
            throw std::runtime_error(handler.operation + " takes no argument");
        }
        return SetArgument(handler, parameters[0], *call.argument);
    }

private:
    [[noreturn]] static void FailType(std::string_view text) {
        throw std::runtime_error(std::string(text) + " has no component of the type that is needed");
    }

    Candidates Find(std::string_view text) const {
        const Address address(text);
        if (address.name.empty() && !address.type.empty()) return FindAbove(address.type);
        SceneObject* object = mSearch.Find(mObject, address.name);
        if (!object && mUnknown == Links::Unknown::StaysOpen) return {};
        if (!object) FailUnknown("object", address.name, mSearch.ListNames(mObject));
        Candidates candidates = ListCandidates(*object, address.type);
        // The object is there but lacks the type, which is an error even where unknown names may
        // stay open.
        if (candidates.empty()) FailType(text);
        return candidates;
    }

    Candidates FindAbove(std::string_view type) const {
        // Starts at the object itself, so its own component comes before one further up.
        for (SceneObject* object = &mObject; object; object = object->GetParent()) {
            if (Candidates found = ListCandidates(*object, type); !found.empty()) return found;
        }
        if (mUnknown == Links::Unknown::StaysOpen) return {};
        throw std::runtime_error("no " + std::string(type) + " on this object or above it");
    }

    bool FindTarget(SceneHandler& handler, const Call& call) const {
        const Candidates candidates = Find(call.address);
        if (candidates.empty()) return false;
        handler.operation = call.operation;
        // Without a type in the address, the object is asked before its components. A field of
        // that name that is no operation is passed over.
        for (Subscriber* each : candidates) {
            const Field* field = FieldPath::GetTable(*each).Find(call.operation);
            if (!field || !field->IsOperation()) continue;
            handler.target = each;
            return true;
        }
        std::vector<std::string> known;
        for (Subscriber* each : candidates) {
            for (auto& name : FieldPath::GetTable(*each).GetNames(true)) known.push_back(std::move(name));
        }
        FailUnknown("operation", call.operation, known);
    }

    bool SetArgument(SceneHandler& handler, const OperationParameter& parameter,
                     std::string_view text) const {
        const auto kind = parameter.type->kind;
        // Plain values need no lookup and are taken or refused at once. An argument that means an
        // object is an address like that of a reference, and can stay open in the same way.
        if (kind != ArgumentType::Kind::Object && kind != ArgumentType::Kind::Interface) {
            handler.argument = text;
            if (parameter.takes(handler.argument)) return true;
            throw std::runtime_error(handler.operation + " can't take " + std::string(text));
        }
        const Candidates candidates = Find(text);
        if (candidates.empty()) return false;
        const auto taken =
            std::ranges::find_if(candidates, [&](auto* each) { return parameter.takes(each); });
        if (taken == candidates.end()) FailType(text);
        handler.argument = *taken;
        return true;
    }

    SceneObject& mObject;
    const NameSearch& mSearch;
    Links::Unknown mUnknown;
};

}  // namespace

std::vector<Links::Problem> Links::Resolve(SceneObject& root, const NameSearch& search, Unknown unknown) {
    std::vector<Problem> problems;
    ObjectTree::ForEach(root, [&](SceneObject& object) {
        AuthoredData* data = AuthoredData::Find(object);
        if (!data) return;
        const Resolver resolver(object, search, unknown);
        const auto report = [&](const Link& link, const std::exception& error) {
            problems.push_back({&object, *link.file + ":" + std::to_string(link.line) + ": " + error.what()});
        };
        // True drops the reference: it is set, or it is wrong and reported. Open ones stay for the
        // next call.
        std::erase_if(data->openReferences, [&](const Link& reference) {
            try {
                return resolver.Resolve(reference);
            } catch (const std::exception& error) {
                report(reference, error);
                return true;
            }
        });
        for (SceneHandler& handler : data->handlers) {
            try {
                if (handler.isOpen) handler.isOpen = !resolver.Resolve(handler);
            } catch (const std::exception& error) {
                report(handler, error);
                // Cleared only after the report, which reads the handler's file and line.
                handler = {};
            }
        }
    });
    return problems;
}
