#include "session/DemoTest.h"

#include "api/side/TranslationDataManager.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "local_db/DatabaseTables.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

DemoTest::DemoTest() : ServiceTest({"--time", "2026-03-10T20:00:00Z"}) {
    setenv("TZ", "UTC", true);
    tzset();
    Clock::SetDate(DateTime::Parse("2026-03-10T20:00:00").value());
    static int count = 0;
    Folders::SetData(testing::TempDir() + "/demo" + std::to_string(++count));
    SceneObject::Create("Texts").Add<TranslationDataManager>();
    SceneObject::Create("Translation").Add<TranslationManager>();
    SceneObject::Create("Queries").Add<PresenterSourceManager>();
    DatabaseTables::Get().Initialize();
    DatabaseTables::settingsDatabase().Settings().language = Translations::Lang::en;
    RunFrames();
}

DemoTest::~DemoTest() {
    RunFrames();
    DashboardChild::current = nullptr;
    DatabaseTables::userProvider().LogOut();
    RunFrames();
}

void DemoTest::LogIn(const std::string& userName, const std::string& password) {
    DatabaseTables::userProvider().Login([](auto&&...) {}, userName, password);
    RunFrames();
    ASSERT_TRUE(Users::GetLoggedIn());
}

void DemoTest::SwitchUser(const std::string& id) { DatabaseTables::userProvider().SwitchUser(id); }

Record<Model::Child> DemoTest::ChangeChild(const std::string& id,
                                           const std::function<void(Model::Child&)>& change) {
    const auto child =
        std::make_shared<Model::Child>(*Users::AsChild(DatabaseTables::userProvider().GetUser(id)));
    change(*child);
    DatabaseTables::userProvider().OnSaved(child);
    return child;
}

DemoTest::Lines DemoTest::Column(const UIModel& model, const char* property) {
    Lines texts;
    for (const auto& row : model.items) texts.push_back(row->GetPropertyValue<std::string>(property));
    return texts;
}
