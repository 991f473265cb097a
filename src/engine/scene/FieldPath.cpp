/*
 * Follows a dotted path through records, optionals and lists, and hands the type and address of
 * what it ends at to a callback. EnterRecord looks up a name in a table; Enter goes on by the kind
 * of the field and returns to EnterRecord for a nested record. Fields without an address of their
 * own are reached through a place that the field's Write or Read lends for the length of a
 * callback.
 */
#include "scene/FieldPath.h"

#include "base/Numbers.h"
#include "scene/NearestName.h"
#include "scene/SceneObject.h"

namespace {

// Cuts off the first step: "tabs.2.panel" gives "tabs" and leaves "2.panel". No dot follows the
// last step, so the cut is held to the path's size.
std::string_view TakeStep(std::string_view& path) {
    const auto step = path.substr(0, path.find('.'));
    path.remove_prefix(std::min(step.size() + 1, path.size()));
    return step;
}

class Walker {
public:
    Walker(const FieldPath::Change& change, bool isWriting) : mChange(change), mIsWriting(isWriting) {}

    void EnterRecord(const FieldTable& table, void* record, std::string_view path) const {
        const auto name = TakeStep(path);
        const Field* field = table.Find(name);
        if (!field || !field->IsSettable()) FailUnknown("field", name, table.GetNames(false));
        if (void* place = field->Find(record)) return Enter(*field->type, place, name, path);
        if (mIsWriting) {
            field->Write(record, [&](void* place) { return Enter(*field->type, place, name, path), true; });
        } else {
            field->Read(record, [&](const void* place) {
                // The place is only lent for this read, so the caller gets the type with a null
                // address.
                const FieldPath::Change hide = [&](const FieldType& type, void*) { mChange(type, nullptr); };
                Walker(hide, false).Enter(*field->type, const_cast<void*>(place), name, path);
            });
        }
    }

private:
    void Enter(const FieldType& type, void* field, std::string_view name, std::string_view path) const {
        if (path.empty()) return mChange(type, field);
        switch (type.GetKind()) {
            case FieldType::Kind::Record:
                return EnterRecord(static_cast<const RecordType&>(type).GetTable(field), field, path);
            // An optional takes no step of the path; an empty one is given a value to go on into.
            case FieldType::Kind::Optional: {
                const auto& optional = static_cast<const OptionalType&>(type);
                void* inner = const_cast<void*>(optional.Find(field));
                return Enter(optional.GetInner(), inner ? inner : optional.Emplace(field), name, path);
            }
            case FieldType::Kind::List: {
                const auto& list = static_cast<const ListType&>(type);
                const auto step = TakeStep(path);
                // What is not a number becomes -1 and so the largest size, which fails the check
                // below like an index past the end.
                const auto index = static_cast<std::size_t>(Numbers::ParseInteger(step).value_or(-1));
                if (index >= list.GetSize(field))
                    throw std::runtime_error(std::string(name) + " has no item " + std::string(step));
                return Enter(list.GetItemType(), const_cast<void*>(list.GetItem(field, index)), name, path);
            }
            default:
                throw std::runtime_error(std::string(name) + " has no members");
        }
    }

    // Only a reference: the callback must outlive the walker.
    const FieldPath::Change& mChange;
    bool mIsWriting;
};

// A table needs the address of the SceneObject or Component, which may differ from that of its
// Subscriber part. Whatever is not exactly a SceneObject is taken for a Component, here and in
// GetTable alike.
void* GetRecord(Subscriber& owner) {
    if (typeid(owner) == typeid(SceneObject)) return static_cast<SceneObject*>(&owner);
    return static_cast<Component*>(&owner);
}

}  // namespace

void FieldPath::Write(Subscriber& owner, std::string_view path, const Change& change) {
    Write(GetTable(owner), GetRecord(owner), path, change);
}

void FieldPath::Write(const FieldTable& table, void* record, std::string_view path, const Change& change) {
    Walker(change, true).EnterRecord(table, record, path);
}

FieldPath::Found FieldPath::Find(Subscriber& owner, std::string_view path) {
    Found found;
    const Change note = [&](const FieldType& type, void* field) { found = {&type, field}; };
    Walker(note, false).EnterRecord(GetTable(owner), GetRecord(owner), path);
    return found;
}

const FieldTable& FieldPath::GetTable(const Subscriber& owner) {
    if (typeid(owner) == typeid(SceneObject)) return Fields::TableOf(static_cast<const SceneObject&>(owner));
    return Fields::TableOf(static_cast<const Component&>(owner));
}
