#pragma once

#include <memory>
#include <vector>

#include "screens/framework/queries/ModelType.h"

// What a query gives to a screen: named values, and the rows of a list.
//
//   struct Shelf : UIModelOf<Shelf> {
//       PROPERTY(std::string, title);
//       PROPERTY(int, pathType, -1);   // with a default of its own
//       Record<Model::Shelf> source;   // not a property: screens don't see it
//   };
//   struct ShelfTopic : UIModelOf<ShelfTopic, Shelf> { PROPERTY(bool, tabVisible); };
class UIModel : public std::enable_shared_from_this<UIModel> {
public:
    using Items = std::vector<std::shared_ptr<UIModel>>;

    Items items;

    virtual ~UIModel() = default;

    virtual const ModelType& GetType() const;

    // Appends a new row.
    template <class Row>
    Row& AddItem() {
        return static_cast<Row&>(*items.emplace_back(std::make_shared<Row>()));
    }

    // Whether screens can't tell them apart: by their properties and rows.
    bool ShowsSameAs(const UIModel& other) const;

    // The type's default when there is no such property. Throws when it has another type.
    template <class T>
    T GetPropertyValue(std::string_view name) const {
        T value = PropertyDefault<T>();
        GetType().Read(*this, name, typeid(T), &value);
        return value;
    }
};

template <class Self, class Base = UIModel>
class UIModelOf : public Base {
public:
    const ModelType& GetType() const override { return ModelType::Of<Self>(); }
};

// A plain member that screens can bind to by its name. An enumeration reads as an int.
#define PROPERTY(Type, name, ...)                   \
    Type name = PropertyDefault<Type>(__VA_ARGS__); \
    [[no_unique_address]] PropertyNote name##Note { #name, name }
