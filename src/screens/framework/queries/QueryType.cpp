#include "screens/framework/queries/QueryType.h"

#include <map>

namespace {

std::map<std::string_view, const QueryType*>& GetTypes() {
    static std::map<std::string_view, const QueryType*> types;
    return types;
}

}  // namespace

QueryType::QueryType(std::string_view name, Function function, std::vector<Models> models, bool isRequest)
    : mName(name), mFunction(function), mModels(std::move(models)), mIsRequest(isRequest) {
    if (!GetTypes().emplace(name, this).second) {
        throw std::logic_error("two queries are called " + std::string(name));
    }
}

QueryType::~QueryType() { GetTypes().erase(mName); }

const QueryType* QueryType::Find(std::string_view name) {
    const auto found = GetTypes().find(name);
    return found == GetTypes().end() ? nullptr : found->second;
}

std::vector<const ModelType*> QueryType::GetModels(int depth) const {
    std::vector<const ModelType*> models;
    if (depth < 0 || depth >= std::ssize(mModels)) return models;
    for (const auto getType : mModels[static_cast<std::size_t>(depth)]) models.push_back(&getType());
    return models;
}

std::vector<std::string> Query::GetQueries() {
    std::vector<std::string> names;
    for (const auto& [name, type] : GetTypes()) names.emplace_back(name);
    return names;
}
