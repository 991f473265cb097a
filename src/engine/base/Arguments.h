/*
 * Converts C++ arguments and results to Values and back, with the way chosen for each type at
 * compile time. ValueFrom packs what an event sends, ArgumentFrom unpacks one argument of an
 * operation, and ResultFrom packs what comes back. Takes and argumentType let a value or a type be
 * tested before any call. Whatever is reached by a pointer or can't be copied is only lent, so the
 * order of the branches also decides how long a Value may be kept.
 */
#pragma once

// How the arguments of events and operations travel in `Value`s. Only FieldType.h includes this file.

namespace field_types {

template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};

// Includes const char* and string views. A type with a ValueForm of its own uses that instead.
template <class T>
concept IsText = std::is_convertible_v<T, std::string_view> && !HasValueForm<T>;

template <class T>
concept IsPlain = HasValueForm<T> || std::is_arithmetic_v<T> || std::is_enum_v<T> || IsText<T> ||
    std::is_same_v<T, Color> || std::is_same_v<T, Vec2> || std::is_same_v<T, Value>;

// Records, models, objects and components: they travel as themselves.
template <class T>
concept IsWhole = std::is_class_v<T> && !IsPlain<T> && !IsRef<T>::value && !IsShared<T>::value &&
                  !IsOptional<T>::value && !IsVector<T>::value;

// Without a copy: good for the time of one call.
template <class T>
Value Lend(const T& object) {
    if constexpr (std::is_polymorphic_v<T>) {
        // The living object counts, not the type it is seen through: an interface of a component
        // travels as that component.
        if (auto* living = dynamic_cast<const Subscriber*>(&object)) return const_cast<Subscriber*>(living);
    }
    // A shared pointer with an empty owner: it points to the object but neither keeps it alive nor
    // deletes it.
    return std::shared_ptr<const T>(std::shared_ptr<void>(), &object);
}

template <class T>
Value ValueFrom(const T& object) {
    // Enums, pointers and Refs are kept out even where a Value could be built from them, so that
    // they reach their own branches: a null pointer becomes an empty Value.
    if constexpr (std::is_constructible_v<Value, const T&> && !std::is_enum_v<T> && !std::is_pointer_v<T> &&
                  !IsRef<T>::value) {
        return Value(object);
    } else if constexpr (IsText<T>) {
        return std::string_view(object);
    } else if constexpr (IsPlain<T>) {
        return Plain<T>().Get(&object);
    } else if constexpr (IsRef<T>::value || std::is_pointer_v<T>) {
        return object ? Lend(*object) : Value();
    } else if constexpr (IsOptional<T>::value) {
        return object ? ValueFrom(*object) : Value();
    } else if constexpr (IsVector<T>::value) {
        Value::List list;
        for (const auto& item : object) list.push_back(ValueFrom(item));
        return list;
    } else if constexpr (std::is_copy_constructible_v<T> && !std::is_polymorphic_v<T>) {
        // A record is copied and can outlive the event. Polymorphic ones are lent below, since a
        // copy would cut them down to T.
        return std::shared_ptr<T>(new T(object));
    } else {
        return Lend(object);
    }
}

// What an operation returns is gone when the call is over, so it can't be lent.
template <class T>
Value ResultFrom(const T& result) {
    if constexpr (IsWhole<T> && !std::is_base_of_v<Subscriber, T>) {
        return {};
    } else {
        return ValueFrom(result);
    }
}

// Tries the living object first, which also finds an interface that it implements. A pointer from
// the shared branch is good only while something else, such as the Value, holds the record.
template <class T>
T* PointerFrom(const Value& value) {
    if constexpr (std::is_polymorphic_v<T>) {
        if (Subscriber* object = value.ToObject()) return dynamic_cast<T*>(object);
    }
    return value.ToShared<T>().get();
}

// False when the value is of another type. Nothing leaves the argument as it is.
template <class T>
bool ReadArgument(const Value& value, T& argument) {
    if (value.IsNothing()) return true;
    if constexpr (IsText<T> && !std::is_same_v<T, std::string>) {
        return false;  // a view would outlive its text
    } else if constexpr (IsPlain<T>) {
        return Plain<T>().Set(&argument, value);
    } else if constexpr (IsRef<T>::value) {
        using Object = std::remove_pointer_t<decltype(argument.Get())>;
        // An object of another type leaves the Ref empty, and that is what makes the answer false.
        return static_cast<bool>(argument = dynamic_cast<Object*>(value.ToObject()));
    } else if constexpr (std::is_pointer_v<T>) {
        return (argument = PointerFrom<std::remove_pointer_t<T>>(value)) != nullptr;
    } else if constexpr (IsShared<T>::value) {
        return (argument = value.ToShared<typename T::element_type>()) != nullptr;
    } else if constexpr (IsOptional<T>::value) {
        // Nothing has returned above, so an optional is filled only when there is a value to read.
        return ReadArgument(value, argument.emplace());
    } else if constexpr (IsVector<T>::value) {
        if (!value.IsList()) return false;
        for (const Value& each : *value.ToList()) {
            typename T::value_type item{};
            // An empty item keeps its default: 1, nothing, 3 read as ints give 1, 0, 3. After a
            // wrong item the earlier ones stay in the argument, so a caller must drop it on false.
            if (!ReadArgument(each, item)) return false;
            argument.push_back(std::move(item));
        }
        return true;
    } else {
        // Reached for records inside a vector or an optional; those that are arguments themselves
        // are passed on by pointer instead.
        const T* whole = PointerFrom<T>(value);
        if (whole) Assign<T>(&argument, whole);
        return whole != nullptr;
    }
}

// Whole types are only looked up, as they may have no default constructor. Others are read into a
// throwaway, by the same rules as in a real call.
template <class T>
bool Takes(const Value& value) {
    if constexpr (IsWhole<T>) {
        return PointerFrom<T>(value) != nullptr;
    } else {
        T argument{};
        return ReadArgument(value, argument);
    }
}

[[noreturn]] void FailArgument();

// Lets a parameter of type T& refer to the given object without a copy. A blank lives as long as
// this does, so it must last until the call is over.
template <class T>
struct WholeArgument {
    T* object = nullptr;
    std::shared_ptr<T> blank;  // stands in for a record that was not given
    operator T&() const { return *object; }
};

template <class T>
auto ArgumentFrom(const Value::List& arguments, std::size_t index) {
    // A missing argument and an empty one count the same: for an int and a string, a list of just
    // 5 gives 5 and an empty string.
    const bool isGiven = index < arguments.size() && !arguments[index].IsNothing();
    if constexpr (IsWhole<T>) {
        WholeArgument<T> argument{isGiven ? PointerFrom<T>(arguments[index]) : nullptr, nullptr};
        // Only records can be made up. A Subscriber, or a type without a default constructor, must
        // be given, or the call fails.
        if constexpr (std::is_default_constructible_v<T> && !std::is_base_of_v<Subscriber, T>) {
            if (!isGiven) argument.blank.reset(argument.object = new T());
        }
        if (!argument.object) FailArgument();
        return argument;
    } else {
        T argument{};
        if (isGiven && !ReadArgument(arguments[index], argument)) FailArgument();
        return argument;
    }
}

// Declared ahead because it and argumentType refer to each other for pointers, optionals and
// vectors.
template <class T>
constexpr ArgumentType DescribeArgument();

// Without const and reference, so that const std::string& and std::string are described alike.
template <class T>
inline constexpr ArgumentType argumentType = DescribeArgument<std::remove_cvref_t<T>>();

template <class T>
constexpr ArgumentType DescribeArgument() {
    using Kind = ArgumentType::Kind;
    // The order matters: Value, text and numbers are plain too and would otherwise end up as Form.
    if constexpr (std::is_same_v<T, Value>) {
        return {Kind::Any};
    } else if constexpr (IsText<T>) {
        return {Kind::Text};
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        return {Kind::Number};
    } else if constexpr (IsPlain<T>) {
        return {Kind::Form, &typeid(T)};
    } else if constexpr (IsRef<T>::value || std::is_base_of_v<Subscriber, T>) {
        return {Kind::Object};
    } else if constexpr (std::is_pointer_v<T>) {
        // Pointers, like optionals below, are described as what they lead to, so T* and T match.
        return argumentType<std::remove_pointer_t<T>>;
    } else if constexpr (IsShared<T>::value) {
        return {Kind::Shared, &typeid(typename T::element_type)};
    } else if constexpr (IsOptional<T>::value) {
        return argumentType<typename T::value_type>;
    } else if constexpr (IsVector<T>::value) {
        // Links to the description of the items: a vector of ints is a List that points to Number.
        return {Kind::List, nullptr, &argumentType<typename T::value_type>};
    } else {
        return {std::is_polymorphic_v<T> ? Kind::Interface : Kind::Record, &typeid(T)};
    }
}

template <class... Args>
inline constexpr std::array<OperationParameter, sizeof...(Args)> parameters{
    // Pairs the fixed description of each parameter with a test for actual values, in the order of
    // the parameters.
    OperationParameter{&argumentType<Args>, &Takes<std::remove_cvref_t<Args>>}...};

template <class... Args>
class Handlers : public HandlersType {
public:
    std::string GetName() const override { return "event"; }
    void Copy(void*, const void*) const override {}  // the scene binds a copy's handlers anew
    std::span<const ArgumentType> GetArguments() const override {
        // Static, since the span that is returned refers to it after the call.
        static constexpr std::array<ArgumentType, sizeof...(Args)> types{argumentType<Args>...};
        return types;
    }
    void Add(void* field, const Subscriber& owner,
             std::function<void(const Value::List&)> handler) const override {
        // The field must be an Event of exactly these Args, as the cast from void* checks nothing.
        static_cast<Event<Args...>*>(field)->AddFromScene(
            owner, [handler = std::move(handler)](Args... args) {
                // Packed anew each time the event is sent. Lent arguments are good only until the
                // handler returns.
                handler(Value::List{ValueFrom<std::remove_cvref_t<Args>>(args)...});
            });
    }
};

// Gives a field that is an Event the Handlers with the same argument types, which the cast in Add
// relies on.
template <class... Args>
struct Pick<Event<Args...>> {
    using Type = Handlers<Args...>;
};

}  // namespace field_types
