#include "screens/framework/queries/PresenterSourceManager.h"

#include <limits>

#include "base/Clock.h"
#include "base/SeededChance.h"
#include "scene/ComponentType.h"
#include "screens/framework/queries/QueryType.h"

REGISTER_COMPONENT(PresenterSourceManager);

Ref<PresenterSourceManager> PresenterSourceManager::Instance;

void PresenterSourceManager::Describe(Fields& f) {
    Component::Describe(f);
    f("persistentQueries", persistentQueries);
}

void PresenterSourceManager::OnCreate() {
    if (Instance) return;
    Instance = this;
    for (const std::string& name : Query::GetQueries()) {
        mSources[name].persistent = std::ranges::count(persistentQueries, name) > 0;
    }
}

void PresenterSourceManager::RunQuery(std::string_view query, std::shared_ptr<QueryParams> params) {
    PresenterSourceModel* source = GetSourceModel(query);
    if (!source) return;
    source->seed = static_cast<std::uint64_t>(Clock::GetRandom(std::numeric_limits<int>::max()));
    Run(*source, query, std::move(params));
}

bool PresenterSourceManager::RerunQuery(std::string_view query, std::shared_ptr<QueryParams> params) {
    PresenterSourceModel* source = GetSourceModel(query);
    if (!source) return false;
    const auto shown = source->data;
    Run(*source, query, std::move(params));
    return !shown || !source->data ? shown != source->data : !source->data->ShowsSameAs(*shown);
}

void PresenterSourceManager::Run(PresenterSourceModel& source, std::string_view query,
                                 std::shared_ptr<QueryParams> params) {
    if (!params) params = std::make_shared<QueryParams>();
    if (source.persistent) {
        for (const auto& [name, value] : GetLastParam(query)) {
            if (!params->Has(name)) params->Set(name, value);
        }
        source.lastParams = params;
    }
    const SeededChance chance(source.seed);
    source.data = QueryType::Find(query)->Run(*params);
}

std::shared_ptr<UIModel> PresenterSourceManager::GetModel(std::string_view query, IndexPath path) {
    const PresenterSourceModel* source = GetSourceModel(query);
    std::shared_ptr<UIModel> model = source ? source->data : nullptr;
    for (const int index : path) {
        if (!model || index < 0 || index >= std::ssize(model->items)) return nullptr;
        model = model->items[static_cast<std::size_t>(index)];
    }
    return model;
}

const UIModel::Items* PresenterSourceManager::GetSourceList(std::string_view query, IndexPath path) {
    const auto model = GetModel(query, path);
    return model ? &model->items : nullptr;
}

PresenterSourceModel* PresenterSourceManager::GetSourceModel(std::string_view query) {
    if (!Instance) return nullptr;
    const auto found = Instance->mSources.find(query);
    return found == Instance->mSources.end() ? nullptr : &found->second;
}

QueryParams PresenterSourceManager::GetLastParam(std::string_view query) {
    const PresenterSourceModel* source = GetSourceModel(query);
    return source && source->lastParams ? *source->lastParams : QueryParams();
}
