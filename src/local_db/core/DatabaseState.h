#pragma once

#include <optional>

#include "base/DateTime.h"
#include "base/Event.h"
#include "base/OrderedMap.h"
#include "data_model/Lang.h"
#include "data_model/TableState.h"

// Where a table stands between its file and the server, and what it waits for. Data from the server is stored
// only when all tables that it refers to are up to date, or can't be refreshed and hold older data.
class DatabaseState : public Subscriber {
public:
    using Step = std::function<void()>;
    using Dates = OrderedMap<Translations::Lang, DateTime>;

    // Runs each time that data from the server was stored.
    explicit DatabaseState(Step dataStored) : mDataStored(std::move(dataStored)) {}

    SyncState Get() const { return mState; }
    Event<SyncState, SyncState> UpdatedEvent;  // the new and the old state, also when both are the same
    Event<> RefreshReqested;                   // another table needs this one to be up to date

    void DependOn(DatabaseState& other);
    bool DependsOn(const DatabaseState& other) const;  // by itself, or through another one

    void LocalDataLoaded(Dates latestUpdates);
    void NoDataLoaded();
    void SetStateToUpToDate() { Set(SyncState::UpToDate); }

    void UpdateCheckRequested();
    // Without a date there is no way to know, and the server's data counts as newer.
    void LatestUpdateArrived(std::optional<DateTime> remoteLatestUpdate, Translations::Lang language);
    void UpdateRequestSent();
    // What arrives next is not what the server dated: the next refresh asks for it again.
    void ForgetRemoteDate() { mRemoteDate.reset(); }
    // `store` takes the data over into memory, now or later. Newer data replaces waiting data of the same
    // key.
    void RemoteDataArrived(const std::string& key, Step store);
    void OnErrorRecived();
    void RefreshMissed();  // for want of a connection, whose return makes up for it

    bool IsNotRefreshIng() const;
    bool NeedsUpdate() const { return mState == SyncState::NeedsUpdate || mState == SyncState::NoData; }
    bool RemoteDataNeeded() const { return mState == SyncState::NoData || mState == SyncState::DataNotSet; }
    TableState GetOfflineState() const;
    const Dates& GetLatestUpdates() const { return mLatestUpdates; }

    // For a table that waits: what it waits for may have failed, and nobody else may ask for it again.
    void RefreshDependencies();
    void RefreshOfflineDependencies();  // only those that hold old data and are not asking for new

private:
    struct Waiting {
        std::string key;
        Step store;
        std::optional<DateTime> date;
        Translations::Lang language;
    };

    void Set(SyncState state);
    bool AreDepenenciesUpToDate() const;
    bool CanBeReferredTo() const;
    void OnDependencyChanged(SyncState, SyncState) { StoreWaiting(); }
    bool StoreWaiting();

    SyncState mState = SyncState::LoadingOffline;
    bool mHasFailed = false;  // a refresh, since the program started
    Step mDataStored;
    std::vector<DatabaseState*> mDependencies;
    std::vector<Waiting> mWaiting;  // in order of arrival

    Dates mLatestUpdates;                 // of the data held
    std::optional<DateTime> mRemoteDate;  // of the data being fetched
    Translations::Lang mRemoteLanguage = Translations::defaultLanguage;
};
