#pragma once

#include "api/ServiceTest.h"
#include "data_model/users/Child.h"
#include "screens/framework/queries/PresenterSourceManager.h"

// The demo's people on the evening of 10 March 2026, with the program's own database, texts and queries.
class DemoTest : public ServiceTest {
protected:
    static inline const std::string robin = "1", mila = "11", theo = "12", ines = "13";

    DemoTest();
    ~DemoTest() override;

    void LogIn(const std::string& userName = "family@demo.example",
               const std::string& password = "Picture-books1");
    static void SwitchUser(const std::string& id);
    static Record<Model::Child> ChangeChild(const std::string& id,
                                            const std::function<void(Model::Child&)>& change);

    template <class M>
    static M Run(const char* query, const QueryParams& params = {}) {
        PresenterSourceManager::RunQuery(query, std::make_shared<QueryParams>(params));
        return dynamic_cast<M&>(*PresenterSourceManager::GetModel(query));
    }

    // One text of each row.
    static Lines Column(const UIModel& model, const char* property);
};
