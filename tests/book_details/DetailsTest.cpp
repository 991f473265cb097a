/*
 * Sets up the program around a test: a data folder of its own, fresh database tables, a tablet
 * screen and the services behind the queries. A test may first call Serve to replace lists of the
 * catalogue, then LogInFamily, which signs in, switches to one person and drops the requests made
 * so far. At the end the user is logged out while the services still exist.
 */
#include "book_details/DetailsTest.h"

#include "api/side/TranslationDataManager.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "device/Device.h"
#include "local_db/DatabaseTables.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"

DetailsTest::DetailsTest() : ServiceTest(Lines()) {
    static int count = 0;
    Folders::SetData(testing::TempDir() + "/details" + std::to_string(++count));
    // The tables of the test before would count as up to date.
    DatabaseTables* tables = &DatabaseTables::Get();
    // Built anew in the same place, so Get() goes on returning a living object. The new data
    // folder is set before this.
    std::destroy_at(tables);
    std::construct_at(tables);
    Device::Get().SetScreen({2048, 1536});
    mServices = &SceneObject::Create("Services");
    mServices->Add<TranslationDataManager>();
    mServices->Add<TranslationManager>();
    mServices->Add<PresenterSourceManager>();
}

DetailsTest::~DetailsTest() {
    // Frames run before and after logging out, so work still under way can end before the services
    // go.
    RunFrames();
    DatabaseTables::userProvider().LogOut();
    RunFrames();
    if (mServices) mServices->Destroy();
}

void DetailsTest::Serve(const std::vector<std::pair<std::string, std::string>>& lists) {
    const auto rule = [](const std::string& name, const std::string& rows) {
        // The body is JSON text inside a JSON rule, hence written as a quoted string. Empty rows
        // give {"result": []}.
        return R"({"times": -1, "call": "GET mobile/)" + name + R"(", "body": )" +
               Json::Write(R"({"result": [)" + rows + "]}") + "}";
    };
    std::string allowed = "1";
    for (int id = 2; id < 30; ++id) allowed += "," + std::to_string(id);
    std::string rules = rule("whitelist*", allowed);
    for (const auto& [name, rows] : lists) rules += "," + rule(name, rows);
    SetRules("[" + rules + "]");
}

void DetailsTest::LogInFamily(const std::string& activeId) {
    LogIn("family@demo.example", "Picture-books1");
    SwitchUser(activeId);
    RunFrames();
    TakeWhole();
}

void DetailsTest::SwitchUser(const std::string& id) { DatabaseTables::userProvider().SwitchUser(id); }

void DetailsTest::LogIn(const std::string& userName, const std::string& password) {
    DatabaseTables& tables = DatabaseTables::Get();
    tables.mAppSettingsDatabase.LoadFromDisk();
    // The tests expect English texts such as "3 Books", so the language is settled before the
    // tables are initialized.
    tables.mAppSettingsDatabase.Settings().language = Translations::Lang::en;
    tables.mAppSettingsDatabase.SaveToDisk();
    tables.Initialize();
    RunFrames();
    DatabaseTables::userProvider().Login([](auto&&...) {}, userName, password);
    RunFrames();
    ASSERT_TRUE(DatabaseTables::userProvider().GetLoggedInUser());
}
