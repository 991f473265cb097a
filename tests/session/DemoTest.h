#pragma once

#include "api/ServiceTest.h"
#include "data_model/users/Child.h"
#include "screens/framework/queries/PresenterSourceManager.h"

// The demo's people on 10 March 2026, with the program's own database, texts and queries.
class DemoTest : public ServiceTest {
protected:
    struct Message {
        std::string link;
        std::string message = "Look!";
        std::string from = "Ms L";
    };

    static constexpr const char* morning = "2026-03-10T10:00:00";
    static constexpr const char* evening = "2026-03-10T20:00:00";
    static inline const std::string robin = "1", sam = "3", mila = "11", theo = "12", ines = "13";

    explicit DemoTest(const std::string& time = evening);
    ~DemoTest() override;

    // Before signing in: in place of the demo's. From `morning` back, each a minute older; ids count from 0.
    void GiveMessages(const std::string& childId, const std::vector<Message>& messages);
    void LogIn(const std::string& userName = "family@demo.example",
               const std::string& password = "Picture-books1");
    void LogInFamily(const std::string& activeId);  // and forgets what that sent
    void LogInSam();                                // who has no child
    static void SetTime(const std::string& isoDate);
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
