#include "local_db/core/DatabaseState.h"

void DatabaseState::DependOn(DatabaseState& other) {
    mDependencies.push_back(&other);
    other.UpdatedEvent.Add(this, &DatabaseState::OnDependencyChanged);
}

bool DatabaseState::DependsOn(const DatabaseState& other) const {
    return std::ranges::any_of(mDependencies, [&](const DatabaseState* dependency) {
        return dependency == &other || dependency->DependsOn(other);
    });
}

void DatabaseState::Set(SyncState state) {
    const SyncState old = std::exchange(mState, state);
    UpdatedEvent(state, old);
}

void DatabaseState::LocalDataLoaded(Dates latestUpdates) {
    mLatestUpdates = std::move(latestUpdates);
    Set(SyncState::Offline);
}

void DatabaseState::NoDataLoaded() {
    mLatestUpdates.clear();
    Set(SyncState::NoData);
}

void DatabaseState::UpdateCheckRequested() {
    const bool isIdle = IsNotRefreshIng() && mState != SyncState::NoData;
    if (isIdle) Set(SyncState::UpdateCheckRequested);
}

void DatabaseState::LatestUpdateArrived(std::optional<DateTime> remoteLatestUpdate,
                                        Translations::Lang language) {
    if (mState == SyncState::LoadingOffline || RemoteDataNeeded()) return;
    const auto held = mLatestUpdates.find(language);
    const bool isNewer = !remoteLatestUpdate || held == mLatestUpdates.end() ||
                         held->second.ToUtc() < remoteLatestUpdate->ToUtc();
    mRemoteDate = remoteLatestUpdate;
    mRemoteLanguage = language;
    Set(isNewer ? SyncState::NeedsUpdate : SyncState::UpToDate);
    if (!isNewer) return;
    for (DatabaseState* dependency : mDependencies) dependency->RefreshReqested();
}

void DatabaseState::UpdateRequestSent() {
    const bool canSend =
        mState == SyncState::Offline || mState == SyncState::NeedsUpdate || mState == SyncState::UpToDate;
    if (canSend) Set(SyncState::UpdateRequested);
}

void DatabaseState::RemoteDataArrived(const std::string& key, Step store) {
    std::erase_if(mWaiting, [&](const Waiting& waiting) { return waiting.key == key; });
    mWaiting.push_back({key, std::move(store), mRemoteDate, mRemoteLanguage});
    if (StoreWaiting()) return;
    const bool hasData = mState != SyncState::LoadingOffline && !RemoteDataNeeded();
    Set(hasData ? SyncState::WaitingForDependency : SyncState::DataNotSet);
}

bool DatabaseState::StoreWaiting() {
    if (mWaiting.empty() || !AreDepenenciesUpToDate()) return false;
    for (const Waiting& waiting : std::exchange(mWaiting, {})) {
        waiting.store();
        if (waiting.date) mLatestUpdates[waiting.language] = *waiting.date;
    }
    Set(SyncState::UpToDate);
    mDataStored();
    return true;
}

void DatabaseState::OnErrorRecived() {
    mHasFailed = true;
    const bool isLoaded = mState != SyncState::LoadingOffline;
    Set(RemoteDataNeeded() ? SyncState::NoData : isLoaded ? SyncState::Offline : mState);
}

void DatabaseState::RefreshMissed() {
    if (mState == SyncState::UpToDate) OnErrorRecived();
}

bool DatabaseState::IsNotRefreshIng() const {
    return mState <= SyncState::NoData || mState == SyncState::UpToDate;
}

TableState DatabaseState::GetOfflineState() const {
    if (mState == SyncState::LoadingOffline) return TableState::LoadingOffline;
    return RemoteDataNeeded() ? TableState::ConnectionNeeded : TableState::Local;
}

bool DatabaseState::AreDepenenciesUpToDate() const {
    return std::ranges::all_of(mDependencies, &DatabaseState::CanBeReferredTo);
}

bool DatabaseState::CanBeReferredTo() const {
    return mState == SyncState::UpToDate || (mState == SyncState::Offline && mHasFailed);
}

void DatabaseState::RefreshDependencies() {
    for (DatabaseState* dependency : mDependencies) {
        if (dependency->mState != SyncState::UpToDate) dependency->RefreshReqested();
    }
}

void DatabaseState::RefreshOfflineDependencies() {
    for (DatabaseState* dependency : mDependencies) {
        if (dependency->mState == SyncState::Offline) dependency->RefreshReqested();
    }
}
