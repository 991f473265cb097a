#pragma once

#include <span>

#include "scene/Component.h"
#include "screens/framework/QueryParams.h"
#include "screens/framework/UIModel.h"

// One row index for each list on the way from a query's model to the model that is meant.
using IndexPath = std::span<const int>;

// What is kept of one query between its runs.
struct PresenterSourceModel {
    bool persistent = false;  // whether a run gets the parameters of the last one that it isn't given anew
    std::shared_ptr<QueryParams> lastParams;
    std::shared_ptr<UIModel> data;
    std::uint64_t seed = 0;  // of what the last run drew at random
};

// Runs queries by name and keeps their last models. Without an instance, or for a name that no query has,
// nothing runs and everything reads as its default.
class PresenterSourceManager : public Component {
public:
    static Ref<PresenterSourceManager> Instance;

    std::vector<std::string> persistentQueries;  // never a request: its parameters hold passwords

    void Describe(Fields& f) override;

    // An error of the query reaches the caller, and the model of its last run stays.
    static void RunQuery(std::string_view query, std::shared_ptr<QueryParams> params = nullptr);
    // The same once more. What is drawn at random comes out as in the last run, so that only other data can
    // make another model. Answers whether it did.
    static bool RerunQuery(std::string_view query, std::shared_ptr<QueryParams> params);

    static std::shared_ptr<UIModel> GetModel(std::string_view query, IndexPath path = {});
    static const UIModel::Items* GetSourceList(std::string_view query, IndexPath path = {});
    template <class T>
    static T GetSourceData(std::string_view query, IndexPath path, std::string_view field) {
        const auto model = GetModel(query, path);
        return model ? model->GetPropertyValue<T>(field) : PropertyDefault<T>();
    }

    static PresenterSourceModel* GetSourceModel(std::string_view query);
    static QueryParams GetLastParam(std::string_view query);  // empty unless it is persistent

protected:
    void OnCreate() override;

private:
    static void Run(PresenterSourceModel& source, std::string_view query,
                    std::shared_ptr<QueryParams> params);

    std::map<std::string, PresenterSourceModel, std::less<>> mSources;
};
