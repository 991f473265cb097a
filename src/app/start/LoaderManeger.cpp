/*
 * Refreshes a list of tables together and gives one result for all. Each entry notes its own
 * answer, and the last answer calls the waiting callbacks. The start-up load turns that result
 * into StartLoadDone and StartLoadFailed. A failed entry, a failed table that an entry depends on,
 * or the time limit can also set the failure, and a new connection then starts the load again.
 */
#include "app/start/LoaderManeger.h"

#include "api/engine/APIRequestHandler.h"
#include "api/side/RegionProvider.h"
#include "base/Logging.h"
#include "local_db/DatabaseTables.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(LoaderManeger);

namespace {

DatabaseRemoteTable& GetTable(LoaderTableType type) {
    DatabaseTables& tables = DatabaseTables::Get();
    if (type == LoaderTableType::Book) return tables.mBookTable;
    if (type == LoaderTableType::BookUserData) return tables.mBookUserDataTable;
    return tables.mConfigDataTable;
}

}  // namespace

void LoaderManeger::Describe(Fields& f) {
    Component::Describe(f);
    f("tables", tables);
}

void LoaderManeger::OnStart() {
    DatabaseTables::Get().OnErrorOccured.Add(this, &LoaderManeger::OnTableFailed);
    APIRequestHandler::OnConnected().Add(*this, [this] {
        // A load that hasn't failed is left to finish.
        if (StartLoadFailed) StartLoad();
    });
    StartLoad();
    StartRoutine(WatchTime());
}

void LoaderManeger::StartLoad() {
    // Answers of the failed attempt may never come. With its callback still in the list,
    // RefreshTables would only join that attempt and not ask again.
    mWaiting.clear();
    RefreshTables([this](bool isDone) { OnStartLoadReady(isDone); });
}

// A table also waits for those that it refers to, and hears nothing when they fail.
void LoaderManeger::OnTableFailed(const std::string&, Model::ErrorCode, DatabaseTableBase& table) {
    // A table that has data in spite of the error doesn't stop the start.
    if (StartLoadDone || table.GetSyncState() != SyncState::NoData) return;
    StartLoadFailed |= std::ranges::any_of(
        tables, [&](const TableItem& item) { return GetTable(item.tableType).DependsOn(table); });
}

bool LoaderManeger::IsRefreshing() const {
    const DatabaseTables& database = DatabaseTables::Get();
    // Relies on the order of SyncState: what lies above NoData, except UpToDate, counts as still
    // asking.
    return std::ranges::any_of(
        std::array{database.mConfigDataTable.GetSyncState(), database.mBookTable.GetSyncState()},
        [](SyncState state) { return state > SyncState::NoData && state != SyncState::UpToDate; });
}

Routine LoaderManeger::WatchTime() {
    // Runs once from OnStart and isn't renewed by a later StartLoad. It catches tables that never
    // answer.
    co_await RealSeconds{APIRequestHandler::TIMEOUT};
    StartLoadFailed = !StartLoadDone;
}

void LoaderManeger::RefreshTables(std::function<void(bool)> callback) {
    mWaiting.push_back(std::move(callback));
    // A refresh is already running, and this caller shares its result.
    if (mWaiting.size() > 1) return;
    // All flags are cleared before the first refresh, because a skipped table answers inside the
    // second loop. Flags left from an earlier round could then look like a complete one.
    for (TableItem& item : tables) item.ready = item.loaded = false;
    for (std::size_t i = 0; i < tables.size(); ++i) Refresh(i);
}

void LoaderManeger::Refresh(std::size_t index) {
    const TableItem& item = tables[index];
    const bool isSkipped =
        item.skipableInCn && RegionProvider::CurrentRegion() == RegionProvider::Region::Chinese;
    // Counts as loaded, so a skipped table can't hold up or fail the whole.
    if (isSkipped) return OnRefreshedTable(index, true);
    GetTable(item.tableType)
        .RefreshTable(
            [loader = Ref<LoaderManeger>(this), index](TableState state) {
                if (loader)
                    loader->OnRefreshedTable(index,
                                             state == TableState::Local || state == TableState::Downloaded);
            },
            item.forced);
}

void LoaderManeger::OnRefreshedTable(std::size_t index, bool isLoaded) {
    tables[index].ready = true;
    tables[index].loaded = isLoaded;
    if (!isLoaded) StartLoadFailed = true;  // the others may wait for this one for ever
    EventTableAnswered();
    if (!std::ranges::all_of(tables, &TableItem::ready)) return;
    const bool isDone = std::ranges::all_of(tables, &TableItem::loaded);
    // The list is emptied before the calls, so a callback may ask for a new refresh without
    // changing the list being walked.
    for (const auto& callback : std::exchange(mWaiting, {})) callback(isDone);
}

void LoaderManeger::OnStartLoadReady(bool isDone) {
    StartLoadDone = isDone;
    // A late success also takes back a failure set by the time limit.
    StartLoadFailed = !isDone;
    LogInfo("Loadermanager OnStartLoadReady");
}

std::string LoaderManeger::GetTableStateInfo() const {
    std::string info;
    for (const TableItem& item : tables) {
        if (!info.empty()) info += " / ";
        info += EnumNames<LoaderTableType>::names[static_cast<std::size_t>(item.tableType)];
        info += item.ready ? " R1" : " R0";
        info += item.loaded ? "L1" : "L0";
    }
    return info;
}
