#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "scene/Component.h"

// What scene files, copies and the driver know of a class of components.
class ComponentType {
public:
    template <class T>
    static ComponentType Of(std::string name) {
        return ComponentType(std::move(name), typeid(T), [] { return std::unique_ptr<Component>(new T); });
    }

    ComponentType(const ComponentType&) = delete;
    ~ComponentType();

    const std::string& GetName() const { return mName; }
    std::unique_ptr<Component> Create() const { return mCreate(); }

    static const ComponentType* Find(std::string_view name);
    static const ComponentType* Find(const Component& component);
    static std::vector<const ComponentType*> GetAll();  // by name

private:
    using Creator = std::unique_ptr<Component> (*)();
    ComponentType(std::string name, std::type_index type, Creator create);

    std::string mName;
    std::type_index mType;
    Creator mCreate;
};

// In the source file of a class: lets scene files name it.
#define REGISTER_COMPONENT(Class) \
    [[maybe_unused]] static const ComponentType componentType##Class = ComponentType::Of<Class>(#Class)
