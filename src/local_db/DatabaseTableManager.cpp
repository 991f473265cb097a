/*
 * Drives the local database from within the scene. Creation makes one object the lasting instance,
 * and the start loads the tables and subscribes to what books report. From then on two timers
 * trigger sending and refreshing, while results and readings are given the active child's id
 * before they enter the sending tables.
 */
#include "local_db/DatabaseTableManager.h"

#include "base/Clock.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "device/Application.h"
#include "local_db/DatabaseTables.h"
#include "local_db/ModelConverters.h"
#include "local_db/StoredBookSettings.h"
#include "local_db/users/ActiveChild.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

namespace {

// None unless a child reads.
std::shared_ptr<Model::BookReadingData> MakeReading(const BookReadingData& data) {
    const auto child = GetActiveChild(DatabaseTables::userProvider());
    if (!child) return nullptr;
    auto reading = ModelConverters::ConvertBookReadingData(data);
    reading->userId = child->id;
    // Data that fails the check is dropped just like that of a grown-up, since both callers pass
    // on only what isn't null.
    return reading->IsDataValid() ? reading : nullptr;
}

}  // namespace

REGISTER_COMPONENT(DatabaseTableManager);

Ref<DatabaseTableManager> DatabaseTableManager::Instance;

void DatabaseTableManager::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("dBType", mDBType);
}

void DatabaseTableManager::OnCreate() {
    // A second object removes itself and returns before it registers for anything, so events
    // aren't handled twice.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
    Model::QuitHandlerManager::AddNewHandlerLast(*this);
    Application::EventFocus().Add(this, &DatabaseTableManager::OnFocus);
}

void DatabaseTableManager::OnDestroy() { Model::QuitHandlerManager::Remove(*this); }

void DatabaseTableManager::OnStart() {
    // The server's environment must be set before Initialize, which already asks the tables to
    // refresh.
    if (mDBType) APIRequestHandler::dBType = *mDBType;
    DatabaseTables& tables = DatabaseTables::Get();
    tables.Initialize();
    BookStatistics::ResultSent().Add(this, &DatabaseTableManager::OnResultSent);
    BookStatistics::ReadingDataSent().Add(this, &DatabaseTableManager::OnReadingDataSent);
    BookStatistics::ReadingDataKept().Add(this, &DatabaseTableManager::OnReadingDataKept);
    // The settings are connected only after Initialize has loaded their file.
    StoredBookSettings::Connect(tables.mAppSettingsDatabase.Settings());
}

// Time without focus doesn't count. Each timer starts again from zero, dropping what it had run
// over, and both can fire in the same frame.
void DatabaseTableManager::OnFrame() {
    if (!mInFocus) return;
    mCurrentTime += Clock::GetDelta();
    mCurrentTimeFrequent += Clock::GetDelta();
    if (mCurrentTimeFrequent > refreshTimeFrequently) {
        mCurrentTimeFrequent = 0;
        DatabaseTables::Get().FrequentItemQuery();
    }
    if (mCurrentTime > refreshTime) {
        mCurrentTime = 0;
        DatabaseTables::Get().RefreshItemQuery();
    }
}

void DatabaseTableManager::OnMyAppQuit() { DatabaseTables::Get().SaveToDiskDynamic(); }

// Only what children do is counted.
void DatabaseTableManager::OnResultSent(std::shared_ptr<GamePlayResult> result) {
    const auto child = GetActiveChild(DatabaseTables::userProvider());
    if (!child) return;
    // The id has to be set before the conversion, so that the record to be sent carries it.
    result->mUserId = child->GetId();
    DatabaseTables::Get().mGamePlayResultSenderTable.SendData(
        ModelConverters::ConvertGameplayResult(*result));
}

void DatabaseTableManager::OnReadingDataSent(const BookReadingData& data) {
    if (auto reading = MakeReading(data))
        DatabaseTables::Get().mBookReadingDataTable.SendData(std::move(reading));
}

void DatabaseTableManager::OnReadingDataKept(const BookReadingData& data) {
    if (auto reading = MakeReading(data))
        DatabaseTables::Get().mBookReadingDataTable.KeepUnfinished(std::move(reading));
}
