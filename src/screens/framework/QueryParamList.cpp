#include "screens/framework/QueryParamList.h"

#include "screens/framework/forms/ParamSource.h"

std::shared_ptr<QueryParamList> QueryParamList::Of(std::string_view query, QueryParams params) {
    auto list = std::make_shared<QueryParamList>();
    list->mParametersByQuery.emplace(query, std::make_shared<QueryParams>(std::move(params)));
    return list;
}

void QueryParamList::AddParam(std::string_view query, std::string_view name, Value value) {
    auto& params = mParametersByQuery[std::string(query)];
    if (!params) params = std::make_shared<QueryParams>();
    params->Set(name, std::move(value));
}

void QueryParamList::AddParam(const IParamSource& source) {
    const SourceParams given = source.GetParams();
    for (const auto& [name, value] : given.params) AddParam(given.query, name, value);
}

std::shared_ptr<QueryParams> QueryParamList::GetParams(std::string_view query) const {
    const auto found = mParametersByQuery.find(query);
    return found == mParametersByQuery.end() ? nullptr : found->second;
}

Value QueryParamList::GetParam(std::string_view query, std::string_view name) const {
    const auto params = GetParams(query);
    return params ? params->Get(name) : Value();
}
