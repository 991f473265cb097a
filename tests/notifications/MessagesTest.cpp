/*
 * Prepares a program with a fixed time, an empty data folder, English texts and a signed-in user
 * for the tests built on it. The constructor sets up the zone, clock and folder before it creates
 * the translation objects and the database. GiveMessages then replaces the server's answer, and
 * only after that may a test sign in.
 */
#include "notifications/MessagesTest.h"

#include "api/side/TranslationDataManager.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "local_db/DatabaseTables.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"

MessagesTest::MessagesTest() : ServiceTest({"--time", "2026-03-10T10:00:00Z"}) {
    // The service starts at ten in UTC and the clock gets the same hour without a zone, so the two
    // agree only while TZ is UTC.
    setenv("TZ", "UTC", true);
    tzset();
    SetTime("2026-03-10T10:00:00");
    // Shared by all tests of the process, so each gets a folder that no earlier one has written
    // to.
    static int count = 0;
    Folders::SetData(testing::TempDir() + "/messages" + std::to_string(++count));
    SceneObject::Create("Texts").Add<TranslationDataManager>();
    SceneObject::Create("Translation").Add<TranslationManager>();
    DatabaseTables::Get().Initialize();
    DatabaseTables::settingsDatabase().Settings().language = Translations::Lang::en;
    RunFrames();
}

MessagesTest::~MessagesTest() {
    RunFrames();
    DatabaseTables::userProvider().LogOut();
    RunFrames();
}

void MessagesTest::GiveMessages(const std::string& childId, const std::vector<Message>& messages) {
    std::vector<Model::Notification> records;
    for (const Message& each : messages) {
        Model::Notification record;
        // Taken before the insertion, so the ids follow the order of messages: id 0 is from 09:59,
        // id 1 from 09:58.
        record.id = std::to_string(records.size());
        record.link = each.link;
        record.message = each.message;
        record.from = each.from;
        record.createdAt =
            DateTime::Parse("2026-03-10T10:00:00Z")->AddSeconds(-60.0 * double(records.size() + 1));
        // Inserting at the front sends the oldest first.
        records.insert(records.begin(), record);
    }
    // The records are written twice because the rule holds its body as a string of JSON.
    SetRules(R"([{"call": "GET mobile/child/)" + childId + R"(/notifications", "times": -1, "body": )" +
             Json::Write(R"({"result": )" + Json::Write(records) + "}") + "}]");
}

void MessagesTest::LogInFamily(const std::string& activeId) {
    LogIn("family@demo.example", "Picture-books1");
    SwitchUser(activeId);
    TakeWhole();
}

void MessagesTest::LogInSam() { LogIn("sam@demo.example", "Just-arrived3"); }

void MessagesTest::SwitchUser(const std::string& id) { DatabaseTables::userProvider().SwitchUser(id); }

void MessagesTest::SetTime(const char* isoDate) { Clock::SetDate(DateTime::Parse(isoDate).value()); }

void MessagesTest::LogIn(const std::string& userName, const std::string& password) {
    DatabaseTables::userProvider().Login([](auto&&...) {}, userName, password);
    RunFrames();
    // A failed ASSERT leaves only this function; the caller carries on.
    ASSERT_TRUE(DatabaseTables::userProvider().GetLoggedInUser());
}
