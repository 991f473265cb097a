#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"
#include "base/Ref.h"

// Holds nothing, a flag, an integer, a float, a text, a colour, a vector, a list or a shared reference, and
// converts between them: 0.5 to a float, "7" to a text.
class Value {
public:
    using List = std::vector<Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool flag) : mContent(flag) {}
    template <std::integral T>
    Value(T number) : mContent(static_cast<std::int64_t>(number)) {}
    Value(float number) : mContent(number) {}
    Value(double number) : mContent(number) {}
    Value(const char* text) : mContent(std::string(text)) {}
    Value(std::string_view text) : mContent(std::string(text)) {}
    Value(std::string text) : mContent(std::move(text)) {}
    Value(Color color) : mContent(color) {}
    Value(Vec2 vector) : mContent(vector) {}
    Value(List list) : mContent(std::move(list)) {}
    template <class T>
    Value(std::shared_ptr<T> object) {
        if (!object) return;
        const std::type_info& type = typeid(*object);
        const void* whole = object.get();
        if constexpr (std::is_polymorphic_v<T>) whole = dynamic_cast<const void*>(object.get());
        mContent = Shared{{std::move(object), const_cast<void*>(whole)}, &type};
    }
    // An object of the scene; held without keeping it alive.
    Value(Ref<Subscriber> object) {
        if (object) mContent = std::move(object);
    }
    Value(Subscriber* object) : Value(Ref<Subscriber>(object)) {}

    bool IsNothing() const { return std::holds_alternative<std::monostate>(mContent); }
    bool IsFlag() const { return std::holds_alternative<bool>(mContent); }
    bool IsNumber() const {
        return std::holds_alternative<std::int64_t>(mContent) || std::holds_alternative<float>(mContent) ||
               std::holds_alternative<double>(mContent);
    }
    bool IsText() const { return std::holds_alternative<std::string>(mContent); }
    bool IsList() const { return std::holds_alternative<List>(mContent); }
    template <class T>
    bool Holds() const {
        return std::holds_alternative<T>(mContent);
    }
    explicit operator bool() const { return !IsNothing(); }

    // What the value reads as; nothing where it can't be read so.
    std::optional<bool> ToFlag() const;
    std::optional<std::int64_t> ToInteger() const;
    std::optional<double> ToNumber() const;
    std::optional<std::string> ToText() const;
    std::optional<Color> ToColor() const;  // also "#RRGGBB", "#RRGGBBAA" and names of the palette
    std::optional<Vec2> ToVector() const;  // also "12 -5"
    const List* ToList() const { return std::get_if<List>(&mContent); }
    Subscriber* ToObject() const;
    // As any class that the object is of, whichever of them it was handed in as.
    template <class T>
    std::shared_ptr<T> ToShared() const {
        void* part = FindSharedPart(typeid(T));
        if (!part) return nullptr;
        return {std::get<Shared>(mContent).object, static_cast<T*>(part)};
    }

    bool operator==(const Value& other) const = default;

private:
    struct Shared {
        std::shared_ptr<void> object;
        const std::type_info* type = nullptr;
        bool operator==(const Shared& other) const { return object == other.object; }
    };

    void* FindSharedPart(const std::type_info& type) const;

    std::variant<std::monostate, bool, std::int64_t, float, double, std::string, Color, Vec2, List, Shared,
                 Ref<Subscriber>>
        mContent;
};
