#include "screens/framework/queries/ModelType.h"

#include <cxxabi.h>

#include <cstdlib>

#include "screens/framework/UIModel.h"

std::string PropertyType::GetName(const std::type_info& type) {
    if (type == typeid(std::string)) return "text";
    if (type == typeid(std::vector<std::string>)) return "list of texts";
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

bool PropertyType::IsSameModel(const UIModel* model, const UIModel* other) {
    return model && other ? model->ShowsSameAs(*other) : model == other;
}

ModelType::ModelType(const std::type_info& type, UIModel* (*create)()) : mType(type), mCreate(create) {
    ModelType* outer = std::exchange(beingNoted, this);
    const std::unique_ptr<UIModel> model = Create();
    beingNoted = outer;
    for (Property& property : mProperties) property.offset -= reinterpret_cast<std::ptrdiff_t>(model.get());
}

// The offset counts from address 0 until the model is complete and its own address known.
void ModelType::Add(const char* name, const PropertyType& type, const void* address) {
    mIndexes[name] = mProperties.size();
    mProperties.push_back({name, &type, reinterpret_cast<std::ptrdiff_t>(address)});
}

std::unique_ptr<UIModel> ModelType::Create() const { return std::unique_ptr<UIModel>(mCreate()); }

const ModelType::Property* ModelType::Find(std::string_view name) const {
    const auto found = mIndexes.find(name);
    return found == mIndexes.end() ? nullptr : &mProperties[found->second];
}

void ModelType::Read(const UIModel& model, std::string_view name, const std::type_info& type,
                     void* target) const {
    const Property* property = Find(name);
    if (!property) return;
    if (property->type->type != type) {
        throw std::logic_error(GetName() + "::" + std::string(name) + " is " +
                               PropertyType::GetName(property->type->type) + ", but is read as " +
                               PropertyType::GetName(type));
    }
    property->type->copy(property->Find(model), target);
}
