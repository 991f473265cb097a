#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "base/Value.h"

class UIModel;

// What a property holds until a query sets it.
template <class T>
T PropertyDefault() {
    if constexpr (std::is_same_v<T, Color>)
        return {0, 0, 0, 0};
    else
        return T{};
}
template <class T>
T PropertyDefault(T value) {
    return value;
}

// What can be done with a property whose C++ type isn't known.
struct PropertyType {
    const std::type_info& type;  // that it is read as
    void (*copy)(const void* property, void* target);
    Value (*show)(const void* property);  // for people; nothing where there is no way to show it
    bool (*isSame)(const void* property, const void* other);

    template <class T>
    static const PropertyType& Of() {
        using Read = std::conditional_t<std::is_enum_v<T>, int, T>;
        static constexpr PropertyType type{
            typeid(Read),
            [](const void* from, void* to) {
                *static_cast<Read*>(to) = static_cast<Read>(*static_cast<const T*>(from));
            },
            [](const void* property) { return Show(static_cast<Read>(*static_cast<const T*>(property))); },
            [](const void* property, const void* other) {
                return IsSame(*static_cast<const T*>(property), *static_cast<const T*>(other));
            }};
        return type;
    }

    static std::string GetName(const std::type_info& type);  // "text", "bool", "DynamicImage"

private:
    static bool IsSameModel(const UIModel* model, const UIModel* other);

    template <class T>
    static bool IsSame(const T& value, const T& other) {
        if constexpr (std::is_convertible_v<T, std::shared_ptr<const UIModel>>) {
            return IsSameModel(value.get(), other.get());
        } else if constexpr (std::is_floating_point_v<T>) {
            return value == other || (value != value && other != other);  // also when neither is a number
        } else {
            return value == other;
        }
    }

    template <class T>
    static Value Show(const T& value) {
        if constexpr (std::is_convertible_v<T, std::shared_ptr<const UIModel>>) {
            return std::shared_ptr<const UIModel>(value);
        } else if constexpr (requires { *value; }) {
            return value ? Show(*value) : Value();
        } else if constexpr (std::is_convertible_v<T, Value>) {
            return value;
        } else if constexpr (requires { value.begin(); }) {
            Value::List list;
            for (const auto& item : value) list.push_back(Show(item));
            return list;
        } else if constexpr (requires { value.url; }) {
            return value.url;
        } else if constexpr (requires { value.ToString(); }) {
            return value.ToString();
        } else {
            return {};
        }
    }
};

// The properties of one class of screen models. Models hold nothing but their values; names and types are
// noted here, once, while a first model of the class is made.
class ModelType {
public:
    struct Property {
        std::string_view name;
        const PropertyType* type = nullptr;
        std::ptrdiff_t offset = 0;

        const void* Find(const UIModel& model) const {
            return reinterpret_cast<const char*>(&model) + offset;
        }
    };

    template <class T>
    static const ModelType& Of() {
        static const ModelType type(typeid(T), []() -> UIModel* { return new T; });
        return type;
    }

    std::string GetName() const { return PropertyType::GetName(mType); }
    const std::vector<Property>& GetProperties() const { return mProperties; }  // in the order declared
    const Property* Find(std::string_view name) const;

    // Leaves the target alone when there is no such property.
    void Read(const UIModel& model, std::string_view name, const std::type_info& type, void* target) const;

    std::unique_ptr<UIModel> Create() const;

private:
    friend struct PropertyNote;

    ModelType(const std::type_info& type, UIModel* (*create)());
    void Add(const char* name, const PropertyType& type, const void* address);

    static inline ModelType* beingNoted = nullptr;

    const std::type_info& mType;
    UIModel* (*mCreate)();
    std::vector<Property> mProperties;
    std::unordered_map<std::string_view, std::size_t> mIndexes;
};

// Stands beside each property and takes no room.
struct PropertyNote {
    template <class T>
    PropertyNote(const char* name, const T& property) {
        if (ModelType::beingNoted) [[unlikely]] {
            ModelType::beingNoted->Add(name, PropertyType::Of<T>(), &property);
        }
    }
};
