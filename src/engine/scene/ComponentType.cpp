/*
 * Keeps the registered component types in two maps, one by name and one by C++ type. Constructing
 * a ComponentType enters its own address in both and destroying it takes the entries out, so a
 * type must stay where it was constructed.
 */
#include "scene/ComponentType.h"

#include <map>
#include <unordered_map>

namespace {

struct Registry {
    std::map<std::string, const ComponentType*, std::less<>> byName;
    std::unordered_map<const char*, const ComponentType*> byType;  // the address of its name: quick to hash
};

Registry& GetRegistry() {
    // Built on first use, since registrations in other source files may run before the statics of
    // this one.
    static Registry registry;
    return registry;
}

}  // namespace

ComponentType::ComponentType(std::string name, std::type_index type, Creator create)
    : mName(std::move(name)), mType(type), mCreate(create) {
    GetRegistry().byName[mName] = this;
    GetRegistry().byType[mType.name()] = this;
}

ComponentType::~ComponentType() {
    GetRegistry().byName.erase(mName);
    GetRegistry().byType.erase(mType.name());
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = GetRegistry().byName.find(name);
    return found == GetRegistry().byName.end() ? nullptr : found->second;
}

const ComponentType* ComponentType::Find(const Component& component) {
    // typeid gives the actual class behind the reference, not Component.
    const auto found = GetRegistry().byType.find(typeid(component).name());
    return found == GetRegistry().byType.end() ? nullptr : found->second;
}

std::vector<const ComponentType*> ComponentType::GetAll() {
    std::vector<const ComponentType*> all;
    for (const auto& [name, type] : GetRegistry().byName) all.push_back(type);
    return all;
}
