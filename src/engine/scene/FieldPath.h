#pragma once

#include <functional>
#include <string_view>

class FieldTable;
class FieldType;
class Subscriber;

// A field of an object or component, however deep in records and lists: "tabs.2.panel". Unlike its address,
// the path holds for copies too.
namespace FieldPath {

using Change = std::function<void(const FieldType& type, void* field)>;

// Throw with the nearest known name when there is no such field.
void Write(Subscriber& owner, std::string_view path, const Change& change);
void Write(const FieldTable& table, void* record, std::string_view path, const Change& change);

// Leaves properties alone. They hand out copies, so the address of what is in them is null.
struct Found {
    const FieldType* type = nullptr;
    void* field = nullptr;
};
Found Find(Subscriber& owner, std::string_view path);

const FieldTable& GetTable(const Subscriber& owner);

}  // namespace FieldPath
