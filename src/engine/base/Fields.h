#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/FieldType.h"

// One described field, computed value or operation of a type.
class Field {
public:
    using Use = std::function<void(const void*)>;
    using Change = std::function<bool(void*)>;

    std::string name;
    const FieldType* type = nullptr;  // none for an operation
    std::string itemName;             // of a list's items in XML documents; any name when empty
    std::span<const OperationParameter> parameters;

    bool IsOperation() const { return static_cast<bool>(mCall); }
    bool IsSettable() const { return type && (!mRead || mChange); }  // false for computed values
    // Where a plain member stands in its object; null for properties, whose functions must be called.
    void* Find(void* object) const { return mRead || mCall ? nullptr : static_cast<char*>(object) + mOffset; }
    const void* Find(const void* object) const { return Find(const_cast<void*>(object)); }

    // Shows the present value to `use`.
    void Read(const void* object, const Use& use) const;
    // Lets `change` alter the value and sets it, unless `change` answers false.
    bool Write(void* object, const Change& change) const;
    Value Call(void* object, const Value::List& arguments) const { return mCall(object, arguments); }

    // For plain fields: through a `Value`.
    Value Get(const void* object) const;
    bool Set(void* object, const Value& value) const;

private:
    friend class Fields;

    std::ptrdiff_t mOffset = 0;
    std::function<void(const void*, const Use&)> mRead;
    std::function<bool(void*, const Change&)> mChange;
    std::function<Value(void*, const Value::List&)> mCall;
};

// All that a type describes, in the order described.
class FieldTable {
public:
    const std::vector<Field>& GetFields() const { return mFields; }
    const Field* Find(std::string_view name) const;
    std::vector<std::string> GetNames(bool areOperations) const;

private:
    friend class Fields;
    std::vector<Field> mFields;
    std::unordered_map<std::string_view, std::size_t> mIndexes;
};

// Takes the description of a type. A type is described once, by its first object, so `Describe` must not
// depend on the object's state, and fields must be members of the object itself: builds for tests check it
// with every object. Records that describe operations or computed values inherit singly.
class Fields {
public:
    template <class T>
    Fields& operator()(std::string_view name, T& field) {
        return Add(name, FieldTypeOf<T>(), &field);
    }
    // A field of a type chosen by the caller, for example a list of mixed kinds.
    Fields& Add(std::string_view name, const FieldType& type, void* field);
    // Follows a list whose items have that name in XML documents: f("pages", pages).Items("page")
    Fields& Items(std::string_view name) {
        mTable->mFields[mLast].itemName = name;
        return *this;
    }

    // Written and shown, never set or copied.
    template <class Owner, class Result>
    Fields& Value(std::string_view name, Result (Owner::*get)() const) {
        Field& field = Insert(name);
        field.type = &FieldTypeOf<std::remove_cvref_t<Result>>();
        field.mRead = ReadBy(get);
        return *this;
    }

    // Read and set by functions, so that a change can have effects.
    template <class Owner, class Result, class SetOwner, class Argument>
    Fields& Property(std::string_view name, Result (Owner::*get)() const, void (SetOwner::*set)(Argument)) {
        static_assert(!field_types::IsRef<std::remove_cvref_t<Result>>::value,
                      "scene files set references when all objects are there: describe the member itself");
        Value(name, get);
        const auto getOffset = OffsetOf<Owner>();
        const auto setOffset = OffsetOf<SetOwner>();
        mTable->mFields[IndexOf(name)].mChange = [=](void* object, const Field::Change& change) {
            std::remove_cvref_t<Result> value = (At<Owner>(object, getOffset)->*get)();
            if (!change(&value)) return false;
            (At<SetOwner>(object, setOffset)->*set)(std::move(value));
            return true;
        };
        return *this;
    }

    // Called by scene events, delayed calls, messages and the driver.
    template <class Owner, class Result, class... Args>
    Fields& Operation(std::string_view name, Result (Owner::*operation)(Args...)) {
        return AddOperation<Owner, Result, Args...>(name, operation);
    }
    template <class Owner, class Result, class... Args>
    Fields& Operation(std::string_view name, Result (Owner::*operation)(Args...) const) {
        return AddOperation<Owner, Result, Args...>(name, operation);
    }

    template <class T>
    static const FieldTable& TableOf(const T& object) {
        auto& table = FindTable(typeid(object));
        if (!table) table = Describe(const_cast<T&>(object));
#ifndef NDEBUG
        CheckSame(*table, *Describe(const_cast<T&>(object)), typeid(object));
#endif
        return *table;
    }

private:
    using Table = std::unique_ptr<FieldTable>;

    template <class T>
    static Table Describe(T& object) {
        Fields fields;
        fields.mObject = reinterpret_cast<char*>(&object);
        if constexpr (std::is_base_of_v<Subscriber, T>) fields.mSubscriber = &object;
        object.Describe(fields);
        return fields.Finish();
    }

    static Table& FindTable(const std::type_info& type);
    static void CheckSame(const FieldTable& first, const FieldTable& now, const std::type_info& type);
    std::size_t IndexOf(std::string_view name) const;
    Field& Insert(std::string_view name);  // empty, in the place of an earlier one of that name
    Table Finish();

    // Where the part of the object that owns a member function begins.
    template <class Owner>
    std::ptrdiff_t OffsetOf() const {
        if constexpr (std::is_polymorphic_v<Owner>) {
            if (mSubscriber) return reinterpret_cast<char*>(dynamic_cast<Owner*>(mSubscriber)) - mObject;
        }
        return 0;
    }
    template <class Owner>
    static Owner* At(void* object, std::ptrdiff_t offset) {
        return reinterpret_cast<Owner*>(static_cast<char*>(object) + offset);
    }

    template <class Owner, class Result>
    auto ReadBy(Result (Owner::*get)() const) const {
        return [get, offset = OffsetOf<Owner>()](const void* object, const Field::Use& use) {
            const Result& value = (At<Owner>(const_cast<void*>(object), offset)->*get)();
            use(&value);
        };
    }

    template <class Owner, class Result, class... Args, class Method>
    Fields& AddOperation(std::string_view name, Method operation) {
        Field& field = Insert(name);
        field.parameters = field_types::parameters<Args...>;
        field.mCall = [operation, offset = OffsetOf<Owner>()](void* object, const ::Value::List& arguments) {
            auto call = [&]<std::size_t... I>(std::index_sequence<I...>) {
                return (At<Owner>(object, offset)->*operation)(
                    field_types::ArgumentFrom<std::remove_cvref_t<Args>>(arguments, I)...);
            };
            if constexpr (std::is_void_v<Result>) {
                call(std::index_sequence_for<Args...>());
                return ::Value();
            } else {
                return field_types::ResultFrom<std::remove_cvref_t<Result>>(
                    call(std::index_sequence_for<Args...>()));
            }
        };
        return *this;
    }

    char* mObject = nullptr;
    Subscriber* mSubscriber = nullptr;
    Table mTable = std::make_unique<FieldTable>();
    std::size_t mLast = 0;  // the field described last
};

template <class T>
const FieldTable& field_types::Record<T>::GetTable(const void* field) const {
    return Fields::TableOf(*static_cast<const T*>(field));
}
