#include "local_db/core/DatabaseTableBase.h"

#include "base/Folders.h"
#include "local_db/core/DatabaseMessageHandler.h"
#include "local_db/core/LocalFileLoader.h"
#include "scene/FrameLoop.h"

namespace {

std::vector<Ref<DatabaseTableBase>> unsaved;

void SaveUrgentTables() {
    for (const auto& table : std::exchange(unsaved, {})) {
        if (table) table->SaveToDisk();
    }
}

const FrameLoop::Registration saving(FrameStep::SaveData, SaveUrgentTables);

}  // namespace

DatabaseTableBase::DatabaseTableBase(Name name)
    : mState([this] {
          ++revision;
          DataStored();
      }),
      mName(std::move(name)) {
    mState.UpdatedEvent.Add(this, &DatabaseTableBase::OnStateUpdated);
}

void DatabaseTableBase::OnStateUpdated(SyncState state, SyncState) {
    if (state == SyncState::UpToDate) OnRemoteDataAvailable();
    if (state == SyncState::Offline) OnLocalDataAvailable();
}

std::string DatabaseTableBase::GetPath() const { return Folders::GetData() + "/" + mName.GetFile(); }

void DatabaseTableBase::LoadFromDisk() {
    if (mState.Get() == SyncState::LoadingOffline) ReadFile()();
}

std::function<void()> DatabaseTableBase::ReadFile() {
    const auto text = LocalFileLoader::GetData(GetPath());
    std::function<void()> takeOver;
    std::string problem;
    try {
        if (text && !text->empty()) takeOver = Parse(*text);
    } catch (const std::exception& error) {
        problem = error.what();
    }
    // A file that can't be read now may be sound the next time.
    const bool isMissing = text && text->empty();
    return [=, this] {
        if (mState.Get() == SyncState::LoadingOffline) TakeFile(takeOver, problem, isMissing);
    };
}

void DatabaseTableBase::TakeFile(const std::function<void()>& takeOver, std::string problem, bool isMissing) {
    const std::string table = mName.record + " " + mName.prefix;
    try {
        if (takeOver) takeOver();
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (takeOver && problem.empty()) {
        return DatabaseMessageHandler::LogDebug("Data Loaded from: " + GetPath() + " , tableName: " + table);
    }
    DatabaseMessageHandler::LogDebug(problem.empty() ? "File not found " + table
                                                     : table + ": " + problem + " ");
    NoDataLoaded();
    if (isMissing) SaveSoon();
}

void DatabaseTableBase::SaveToDisk() {
    if (mState.Get() != SyncState::LoadingOffline) TableFiles::Save(GetPath(), MakeFile());
}

void DatabaseTableBase::SaveSoon() {
    if (mState.Get() != SyncState::LoadingOffline) TableFiles::SaveSoon(GetPath(), MakeFile());
}

void DatabaseTableBase::SaveInThisFrame() {
    if (std::find(unsaved.begin(), unsaved.end(), this) == unsaved.end()) unsaved.emplace_back(this);
}

void DatabaseTableBase::Fail(const std::string& message, Model::ErrorCode code) {
    DatabaseMessageHandler::LogWarning(mName.record + " table recived an error : " + message, code);
    mState.OnErrorRecived();
    OnErrorRecived(code);
    OnErrorOccured(message, code);
}

ErrorMessage DatabaseTableBase::GetErrorCallback() {
    return WhileAlive([this](const std::string& message, Model::ErrorCode code) { Fail(message, code); });
}
