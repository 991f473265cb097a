#pragma once

#include "api/ServiceTest.h"
#include "screens/framework/queries/PresenterSourceManager.h"

// The demo's people and terms, with the program's own database and texts, on a tablet.
class DetailsTest : public ServiceTest {
protected:
    static inline const std::string robin = "1", mila = "11", theo = "12", ines = "13";

    DetailsTest();
    ~DetailsTest() override;

    // Before signing in: these rows in place of the demo's, for each list of the catalogue that is named. Ids
    // are below 30.
    void Serve(const std::vector<std::pair<std::string, std::string>>& lists);
    void LogInFamily(const std::string& activeId);
    static void SwitchUser(const std::string& id);

    template <class Answer>
    static std::shared_ptr<Answer> Ask(std::string_view query, QueryParams params = {}) {
        PresenterSourceManager::RunQuery(query, std::make_shared<QueryParams>(std::move(params)));
        return std::dynamic_pointer_cast<Answer>(PresenterSourceManager::GetModel(query));
    }

    // One property of each row.
    template <class T = std::string>
    static std::vector<T> Column(const UIModel& model, std::string_view property = "id") {
        std::vector<T> values;
        for (const auto& row : model.items) values.push_back(row->GetPropertyValue<T>(property));
        return values;
    }

private:
    void LogIn(const std::string& userName, const std::string& password);

    Ref<SceneObject> mServices;
};
