/*
 * Builds the program's side of a test around a service that starts at the same time: clock, data
 * folder, scene objects, tables and language, and takes the sign-in down again afterwards. Tests
 * sign in through LogIn or LogInFamily, then switch or change people through the user provider.
 * Constructor and LogIn end with RunFrames, so that work they started can finish before the test
 * looks at it.
 */
#include "session/DemoTest.h"

#include "api/side/TranslationDataManager.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

DemoTest::DemoTest(const std::string& time) : ServiceTest({"--time", time + "Z"}) {
    // The service gets the time with a Z and the program's clock gets it without, so the zone is
    // fixed first, whatever the machine uses. tzset makes the new value count.
    setenv("TZ", "UTC", true);
    tzset();
    SetTime(time);
    // Every test in the process gets its own folder, demo1, demo2 and so on, so saved tables do
    // not meet.
    static int count = 0;
    Folders::SetData(testing::TempDir() + "/demo" + std::to_string(++count));
    SceneObject::Create("Texts").Add<TranslationDataManager>();
    SceneObject::Create("Translation").Add<TranslationManager>();
    SceneObject::Create("Queries").Add<PresenterSourceManager>();
    DatabaseTables::Get().Initialize();
    LocalData::settingsDatabase().Settings().language = Translations::Lang::en;
    RunFrames();
}

DemoTest::~DemoTest() {
    RunFrames();
    // This is static and would otherwise hand the chosen child to the next test.
    DashboardChild::current = nullptr;
    LocalData::userProvider().LogOut();
    RunFrames();
}

void DemoTest::LogIn(const std::string& userName, const std::string& password) {
    LocalData::userProvider().Login([](auto&&...) {}, userName, password);
    RunFrames();
    // A failed ASSERT leaves only this function; the calling test goes on.
    ASSERT_TRUE(Users::GetLoggedIn());
}

void DemoTest::GiveMessages(const std::string& childId, const std::vector<Message>& messages) {
    std::vector<Model::Notification> records;
    for (const Message& each : messages) {
        Model::Notification record;
        record.id = std::to_string(records.size());
        record.link = each.link;
        record.message = each.message;
        record.from = each.from;
        record.createdAt =
            DateTime::Parse(std::string(morning) + "Z")->AddSeconds(-60.0 * double(records.size() + 1));
        // Each older record goes to the front: two messages end up as id 1 from 09:58, then id 0
        // from 09:59.
        records.insert(records.begin(), record);
    }
    // The answer is written as JSON twice, since the rule holds its body as a text.
    SetRules(R"([{"call": "GET mobile/child/)" + childId + R"(/notifications", "times": -1, "body": )" +
             Json::Write(R"({"result": )" + Json::Write(records) + "}") + "}]");
}

void DemoTest::LogInFamily(const std::string& activeId) {
    LogIn();
    SwitchUser(activeId);
    TakeWhole();
}

void DemoTest::LogInSam() { LogIn("sam@demo.example", "Just-arrived3"); }

void DemoTest::SetTime(const std::string& isoDate) { Clock::SetDate(DateTime::Parse(isoDate).value()); }

void DemoTest::SwitchUser(const std::string& id) { LocalData::userProvider().SwitchUser(id); }

Record<Model::Child> DemoTest::ChangeChild(const std::string& id,
                                           const std::function<void(Model::Child&)>& change) {
    // Works on a copy, so whoever holds the earlier record does not see it change. The id must be
    // that of a child, as the result is dereferenced.
    const auto child = std::make_shared<Model::Child>(*Users::AsChild(LocalData::userProvider().GetUser(id)));
    change(*child);
    LocalData::userProvider().OnSaved(child);
    return child;
}

DemoTest::Lines DemoTest::Column(const UIModel& model, const char* property) {
    Lines texts;
    for (const auto& row : model.items) texts.push_back(row->GetPropertyValue<std::string>(property));
    return texts;
}
