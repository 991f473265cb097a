#include "local_db/kinds/DatabaseRemoteTable.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/AccountHandler.h"
#include "base/Guard.h"
#include "local_db/core/DatabaseMessageHandler.h"

DatabaseRemoteTable::DatabaseRemoteTable(Name name) : DatabaseTableBase(std::move(name)) {
    mState.RefreshReqested.Add(this, &DatabaseRemoteTable::OnRefreshReqested);
}

void DatabaseRemoteTable::RefreshTable(Callback callback, bool forced) {
    mCallbacks.push_back(std::move(callback));
    if (forced) {
        ForceRefresh();
    } else {
        NotForceRefresh();
    }
}

void DatabaseRemoteTable::ForceRefresh() {
    const TableState offlineState = LoadOfflineState();
    if (APIRequestHandler::IsOnline()) return AskServerUnlessBusy();
    mState.RefreshMissed();
    SendOneTimeNotification(offlineState);
}

void DatabaseRemoteTable::RefreshAnew() {
    if (mState.IsNotRefreshIng()) return ForceRefresh();
    RefreshTable([this](TableState) { ForceRefresh(); }, true);
}

void DatabaseRemoteTable::NotForceRefresh() {
    if (LoadOfflineState() == TableState::Local) return SendOneTimeNotification(TableState::Local);
    ForceRefresh();
}

void DatabaseRemoteTable::AskServerUnlessBusy() {
    if (mState.IsNotRefreshIng()) {
        mSession = AccountHandler::GetSession();
        AskServer();
    } else {
        mState.RefreshDependencies();
    }
}

TableState DatabaseRemoteTable::LoadOfflineState() {
    LoadFromDisk();
    return mState.GetOfflineState();
}

void DatabaseRemoteTable::DataStored() {
    SaveSoon();
    SendOneTimeNotification(TableState::Downloaded);
}

bool DatabaseRemoteTable::IsOutdated() {
    if (!AccountHandler::IsOutdated()) return false;
    const auto session = AccountHandler::GetSession();
    if (std::exchange(mSession, session) != session) {
        mState.OnErrorRecived();
        // Without children the new answer comes at once, and must not be taken for the late one.
        const AccountHandler::Answering present(session, false);
        if (!mCallbacks.empty()) ForceRefresh();
    }
    return true;
}

void DatabaseRemoteTable::UserDataArrived(const std::string& key, DatabaseState::Step store) {
    if (IsOutdated()) return;
    LogArrival();
    mState.RemoteDataArrived(key, std::move(store));
    // One failed request leaves a table offline, and the next timer that refreshes it may be minutes away.
    mState.RefreshOfflineDependencies();
}

ErrorMessage DatabaseRemoteTable::GetUserErrorCallback() {
    return WhileAlive([this](const std::string& message, Model::ErrorCode code) {
        if (!IsOutdated()) Fail(message, code);
    });
}

void DatabaseRemoteTable::LogArrival() const {
    DatabaseMessageHandler::LogDebug("Data Arrived " + GetName().record + " " + GetName().prefix);
}

void DatabaseRemoteTable::SendOneTimeNotification(TableState state) {
    // Who asks again while being told waits for the next outcome.
    for (const Callback& callback : std::exchange(mCallbacks, {})) {
        if (callback) RunGuarded("refreshed table", [&] { callback(state); });
    }
}
