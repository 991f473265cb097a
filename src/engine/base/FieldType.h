#pragma once

#include <array>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Event.h"
#include "base/OrderedMap.h"
#include "base/Value.h"

class Fields;
class FieldTable;

// What readers, writers and copiers can do with a field whose C++ type they don't know. The classes below
// are its kinds; `void*` always points to the field itself.
class FieldType {
public:
    enum class Kind { Plain, Optional, Mixed, List, Map, Record, Reference, Handlers };

    virtual ~FieldType() = default;
    virtual Kind GetKind() const = 0;
    virtual std::string GetName() const = 0;  // for people: "number", "list of texts"
    virtual void Copy(void* to, const void* from) const = 0;

    // A field outside of any object, to keep a value in. Only of plain fields, optional ones and lists.
    struct Spare {
        void* field = nullptr;
        void (*destroy)(void*) = nullptr;
    };
    virtual Spare Create() const { return {}; }
};

// Anything that can stand in one `Value`.
class PlainType : public FieldType {
public:
    // How documents hold it. Enumerations are whole numbers unless their type says otherwise.
    enum class Form { Flag, Whole, Number, Text, Other };

    Kind GetKind() const override { return Kind::Plain; }
    virtual Value Get(const void* field) const = 0;
    virtual bool Set(void* field, const Value& value) const = 0;  // false, and no change, when it doesn't fit
    virtual std::string ToText(const void* field) const = 0;      // as scene files write it
    virtual Form GetForm() const = 0;
};

// `std::optional` and pointers to records of their own.
class OptionalType : public FieldType {
public:
    Kind GetKind() const override { return Kind::Optional; }
    virtual bool IsPointer() const = 0;
    virtual const FieldType& GetInner() const = 0;
    virtual const void* Find(const void* field) const = 0;  // null when absent
    virtual void* Emplace(void* field) const = 0;
    virtual void Reset(void* field) const = 0;
};

// A pointer that may hold records of several kinds; see `RecordKinds`.
class MixedType : public OptionalType {
public:
    Kind GetKind() const override { return Kind::Mixed; }
    virtual std::string_view GetMember() const = 0;
    virtual std::string_view GetKindName(const void* field) const = 0;
    virtual void* Emplace(void* field, std::string_view kind) const = 0;  // null for an unknown kind
};

class ListType : public FieldType {
public:
    Kind GetKind() const override { return Kind::List; }
    virtual const FieldType& GetItemType() const = 0;
    virtual std::size_t GetSize(const void* field) const = 0;
    virtual const void* GetItem(const void* field, std::size_t index) const = 0;
    virtual void* Append(void* field) const = 0;
    virtual void Clear(void* field) const = 0;
};

// Keys are written as text, in the order of insertion.
class MapType : public FieldType {
public:
    Kind GetKind() const override { return Kind::Map; }
    virtual const FieldType& GetItemType() const = 0;
    virtual std::size_t GetSize(const void* field) const = 0;
    virtual std::string GetKey(const void* field, std::size_t index) const = 0;
    virtual const void* GetItem(const void* field, std::size_t index) const = 0;
    virtual void* Insert(void* field, std::string_view key) const = 0;  // null when the key can't be read
    virtual void Clear(void* field) const = 0;
};

// A type that describes fields of its own.
class RecordType : public FieldType {
public:
    Kind GetKind() const override { return Kind::Record; }
    virtual const FieldTable& GetTable(const void* field) const = 0;
};

// A `Ref` to an object or component of the scene.
class ReferenceType : public FieldType {
public:
    Kind GetKind() const override { return Kind::Reference; }
    virtual Subscriber* Get(const void* field) const = 0;
    virtual bool Set(void* field, Subscriber* object) const = 0;  // false when the object is of another type
};

// What an event passes or an operation takes, so that the two can be compared when a scene is loaded.
struct ArgumentType {
    // An interface is any other class with virtual functions: a model, or one side of a component.
    enum class Kind { Any, Number, Text, Form, Object, Interface, Record, Shared, List };

    Kind kind = Kind::Any;
    const std::type_info* type = nullptr;
    const ArgumentType* item = nullptr;
};

struct OperationParameter {
    const ArgumentType* type;
    bool (*takes)(const Value&);
};

// An `Event`, for which scene files name handlers.
class HandlersType : public FieldType {
public:
    Kind GetKind() const override { return Kind::Handlers; }
    virtual std::span<const ArgumentType> GetArguments() const = 0;
    virtual void Add(void* field, const Subscriber& owner,
                     std::function<void(const Value::List&)> handler) const = 0;
};

// Specialise for an enumeration to give it names in scene files:
//   template <> struct EnumNames<Align> { static constexpr std::array names{"Left", "Right"}; };
// With `static constexpr bool isText = true` records are written with the name too, else with the number.
template <class T>
struct EnumNames {
    static constexpr std::array<const char*, 0> names{};
};

// Specialise to let another type stand in a `Value`: assets by their path, dates by their text.
template <class T>
struct ValueForm;

// Specialise to let pointers to `Base` hold records of several kinds. Where they are stored, a member tells
// the kind:
//   template <> struct RecordKinds<User> {
//       static constexpr std::string_view member = "kind";
//       // Without a name when there is no such member; null for a kind that may not stand here.
//       static std::unique_ptr<User> Create(std::string_view name);
//       // Written before the described members; none when the record describes that member itself.
//       static std::string_view GetName(const User& user);
//   };
template <class Base>
struct RecordKinds;

template <class T>
const FieldType& FieldTypeOf();

#include "base/FieldTypeTemplates.h"
// After the kinds, which it builds on.
#include "base/Arguments.h"
