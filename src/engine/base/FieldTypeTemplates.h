#pragma once

// The kinds of `FieldType` for C++ types. Only FieldType.h includes this file.

namespace field_types {

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

template <class T>
struct IsPointer : std::false_type {};
template <class T>
struct IsPointer<std::unique_ptr<T>> : std::true_type {};
template <class T>
struct IsPointer<std::shared_ptr<T>> : std::true_type {};

template <class T>
struct IsMap : std::false_type {};
template <class K, class V>
struct IsMap<OrderedMap<K, V>> : std::true_type {};

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};

template <class T>
struct IsEvent : std::false_type {};
template <class... A>
struct IsEvent<Event<A...>> : std::true_type {};

template <class T>
concept Described = requires(T& object, Fields& fields) {
    object.Describe(fields);
};

template <class T>
concept HasValueForm = requires(const T& object) {
    ValueForm<T>::ToValue(object);
};

template <class T>
void Assign(void* to, const void* from) {
    if constexpr (std::is_copy_assignable_v<T>) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    } else {
        throw std::logic_error("a field that can't be copied");
    }
}

template <class T>
FieldType::Spare CreateSpare() {
    if constexpr (std::is_default_constructible_v<T>) {
        return {new T(), [](void* spare) { delete static_cast<T*>(spare); }};
    } else {
        return {};
    }
}

template <class T>
class Plain : public PlainType {
public:
    std::string GetName() const override {
        if constexpr (HasValueForm<T>)
            return ValueForm<T>::name;
        else if constexpr (std::is_same_v<T, bool>)
            return "flag";
        else if constexpr (std::is_enum_v<T>)
            return EnumText();
        else if constexpr (std::is_integral_v<T>)
            return "whole number";
        else if constexpr (std::is_floating_point_v<T>)
            return "number";
        else if constexpr (std::is_same_v<T, Color>)
            return "colour";
        else if constexpr (std::is_same_v<T, Vec2>)
            return "vector";
        else if constexpr (std::is_same_v<T, Value>)
            return "any value";
        else
            return "text";
    }
    void Copy(void* to, const void* from) const override { Assign<T>(to, from); }
    Spare Create() const override { return CreateSpare<T>(); }
    Form GetForm() const override {
        if constexpr (HasValueForm<T>)
            return Form::Other;
        else if constexpr (std::is_same_v<T, bool>)
            return Form::Flag;
        else if constexpr (std::is_integral_v<T>)
            return Form::Whole;
        else if constexpr (std::is_enum_v<T>)
            return IsWrittenByName() ? Form::Other : Form::Whole;
        else if constexpr (std::is_floating_point_v<T>)
            return Form::Number;
        else if constexpr (std::is_same_v<T, std::string>)
            return Form::Text;
        else
            return Form::Other;
    }

    Value Get(const void* field) const override {
        const T& value = *static_cast<const T*>(field);
        if constexpr (HasValueForm<T>) {
            return ValueForm<T>::ToValue(value);
        } else if constexpr (std::is_enum_v<T>) {
            const auto number = static_cast<std::int64_t>(value);
            const bool hasName = number >= 0 && number < std::ssize(EnumNames<T>::names);
            if (!hasName || !IsWrittenByName()) return number;
            return EnumNames<T>::names[static_cast<std::size_t>(number)];
        } else {
            return value;
        }
    }

    std::string ToText(const void* field) const override {
        if constexpr (std::is_enum_v<T>) {
            const auto number = static_cast<std::size_t>(*static_cast<const T*>(field));
            if (number < EnumNames<T>::names.size()) return EnumNames<T>::names[number];
        }
        return Get(field).ToText().value_or("");
    }

    bool Set(void* field, const Value& value) const override {
        T& target = *static_cast<T*>(field);
        if constexpr (HasValueForm<T>) {
            return ValueForm<T>::FromValue(value, target);
        } else if constexpr (std::is_same_v<T, Value>) {
            target = value;
            return true;
        } else if constexpr (std::is_enum_v<T>) {
            if (auto text = value.ToText()) {
                for (std::size_t i = 0; i < EnumNames<T>::names.size(); ++i) {
                    if (*text == EnumNames<T>::names[i]) return target = static_cast<T>(i), true;
                }
            }
            auto number = value.ToInteger();
            if (!number || !std::in_range<std::underlying_type_t<T>>(*number)) return false;
            target = static_cast<T>(*number);
            return true;
        } else if constexpr (std::is_same_v<T, bool>) {
            return Take(value.ToFlag(), target);
        } else if constexpr (std::is_integral_v<T>) {
            auto number = value.ToInteger();
            if (!number || !std::in_range<T>(*number)) return false;
            target = static_cast<T>(*number);
            return true;
        } else if constexpr (std::is_floating_point_v<T>) {
            return Take(value.ToNumber(), target);
        } else if constexpr (std::is_same_v<T, Color>) {
            return Take(value.ToColor(), target);
        } else if constexpr (std::is_same_v<T, Vec2>) {
            return Take(value.ToVector(), target);
        } else {
            static_assert(std::is_same_v<T, std::string>, "give the type a Describe or a ValueForm");
            return Take(value.ToText(), target);
        }
    }

private:
    static constexpr bool IsWrittenByName() {
        return requires { EnumNames<T>::isText; };
    }

    template <class Source>
    static bool Take(Source&& source, T& target) {
        if (!source) return false;
        target = static_cast<T>(*std::forward<Source>(source));
        return true;
    }

    static std::string EnumText() {
        std::string text;
        if constexpr (std::is_enum_v<T>) {
            for (const char* name : EnumNames<T>::names)
                text += (text.empty() ? "" : ", ") + std::string(name);
        }
        return text.empty() ? "whole number" : text;
    }
};

template <class T>
class Optional : public OptionalType {
public:
    using Inner = std::remove_cvref_t<decltype(*std::declval<T&>())>;

    std::string GetName() const override { return GetInner().GetName(); }
    void Copy(void* to, const void* from) const override { Assign<T>(to, from); }
    Spare Create() const override { return CreateSpare<T>(); }
    bool IsPointer() const override { return !IsOptional<T>::value; }
    const FieldType& GetInner() const override { return FieldTypeOf<Inner>(); }
    const void* Find(const void* field) const override {
        const T& optional = *static_cast<const T*>(field);
        return optional ? &*optional : nullptr;
    }
    void* Emplace(void* field) const override {
        T& optional = *static_cast<T*>(field);
        if constexpr (IsOptional<T>::value) {
            return &optional.emplace();
        } else {
            auto* inner = new Inner();
            optional.reset(inner);
            return inner;
        }
    }
    void Reset(void* field) const override { static_cast<T*>(field)->reset(); }
};

template <class T>
class Mixed : public MixedType {
public:
    using Base = std::remove_const_t<typename T::element_type>;

    std::string GetName() const override { return GetInner().GetName(); }
    void Copy(void* to, const void* from) const override { Assign<T>(to, from); }
    bool IsPointer() const override { return true; }
    const FieldType& GetInner() const override { return FieldTypeOf<Base>(); }
    const void* Find(const void* field) const override { return static_cast<const T*>(field)->get(); }
    void* Emplace(void* field) const override { return Emplace(field, {}); }
    void Reset(void* field) const override { static_cast<T*>(field)->reset(); }
    std::string_view GetMember() const override { return RecordKinds<Base>::member; }
    std::string_view GetKindName(const void* field) const override {
        return RecordKinds<Base>::GetName(**static_cast<const T*>(field));
    }
    void* Emplace(void* field, std::string_view kind) const override {
        auto record = RecordKinds<Base>::Create(kind);
        Base* created = record.get();
        if (created) *static_cast<T*>(field) = std::move(record);
        return created;
    }
};

template <class Item>
class List : public ListType {
public:
    std::string GetName() const override { return "list of " + GetItemType().GetName(); }
    void Copy(void* to, const void* from) const override { Assign<std::vector<Item>>(to, from); }
    Spare Create() const override { return CreateSpare<std::vector<Item>>(); }
    const FieldType& GetItemType() const override { return FieldTypeOf<Item>(); }
    std::size_t GetSize(const void* field) const override { return Of(field).size(); }
    const void* GetItem(const void* field, std::size_t index) const override { return &Of(field)[index]; }
    void* Append(void* field) const override {
        return &static_cast<std::vector<Item>*>(field)->emplace_back();
    }
    void Clear(void* field) const override { static_cast<std::vector<Item>*>(field)->clear(); }

private:
    static const std::vector<Item>& Of(const void* field) {
        return *static_cast<const std::vector<Item>*>(field);
    }
};

template <class K, class V>
class Map : public MapType {
public:
    std::string GetName() const override { return "map of " + GetItemType().GetName(); }
    void Copy(void* to, const void* from) const override { Assign<OrderedMap<K, V>>(to, from); }
    const FieldType& GetItemType() const override { return FieldTypeOf<V>(); }
    std::size_t GetSize(const void* field) const override { return Of(field).size(); }
    std::string GetKey(const void* field, std::size_t index) const override {
        return Plain<K>()
            .Get(&Of(field).begin()[static_cast<std::ptrdiff_t>(index)].first)
            .ToText()
            .value_or("");
    }
    const void* GetItem(const void* field, std::size_t index) const override {
        return &Of(field).begin()[static_cast<std::ptrdiff_t>(index)].second;
    }
    void* Insert(void* field, std::string_view text) const override {
        K key{};
        if (!Plain<K>().Set(&key, Value(text))) return nullptr;
        return &(*static_cast<OrderedMap<K, V>*>(field))[key];
    }
    void Clear(void* field) const override { static_cast<OrderedMap<K, V>*>(field)->clear(); }

private:
    static const OrderedMap<K, V>& Of(const void* field) {
        return *static_cast<const OrderedMap<K, V>*>(field);
    }
};

template <class T>
class Record : public RecordType {
public:
    std::string GetName() const override { return "record"; }
    void Copy(void* to, const void* from) const override { Assign<T>(to, from); }
    const FieldTable& GetTable(const void* field) const override;
};

template <class T>
class Reference : public ReferenceType {
public:
    std::string GetName() const override { return "object"; }
    void Copy(void* to, const void* from) const override { Assign<Ref<T>>(to, from); }
    Subscriber* Get(const void* field) const override {
        return dynamic_cast<Subscriber*>(static_cast<const Ref<T>*>(field)->Get());
    }
    bool Set(void* field, Subscriber* object) const override {
        T* target = dynamic_cast<T*>(object);
        if (object && !target) return false;
        *static_cast<Ref<T>*>(field) = target;
        return true;
    }
};

template <class T>
struct Pick {
    using Type = Plain<T>;
};
template <class T>
requires IsRef<T>::value struct Pick<T> {
    using Type = Reference<std::remove_pointer_t<decltype(std::declval<T>().Get())>>;
};
template <Described T>
struct Pick<T> {
    using Type = Record<T>;
};
template <class T>
concept IsMixed = IsPointer<T>::value && requires {
    RecordKinds<std::remove_const_t<typename T::element_type>>::member;
};

template <class T>
requires(IsOptional<T>::value || (IsPointer<T>::value && !HasValueForm<T> && !IsMixed<T>)) struct Pick<T> {
    using Type = Optional<T>;
};
template <IsMixed T>
struct Pick<T> {
    using Type = Mixed<T>;
};
template <class T>
struct Pick<std::vector<T>> {
    using Type = List<T>;
};
template <class K, class V>
struct Pick<OrderedMap<K, V>> {
    using Type = Map<K, V>;
};

}  // namespace field_types

template <class T>
const FieldType& FieldTypeOf() {
    static const typename field_types::Pick<T>::Type type;
    return type;
}
