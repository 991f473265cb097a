#include "local_db/kinds/DatabaseRemoteTable.h"

#include "api/engine/APIRequestHandler.h"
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
    if (!APIRequestHandler::IsOnline()) return SendOneTimeNotification(offlineState);
    AskServerUnlessBusy();
}

void DatabaseRemoteTable::NotForceRefresh() {
    if (LoadOfflineState() == TableState::Local) return SendOneTimeNotification(TableState::Local);
    ForceRefresh();
}

void DatabaseRemoteTable::AskServerUnlessBusy() {
    if (mState.IsNotRefreshIng()) {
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

void DatabaseRemoteTable::LogArrival() const {
    DatabaseMessageHandler::LogDebug("Data Arrived " + GetName().record + " " + GetName().prefix);
}

void DatabaseRemoteTable::SendOneTimeNotification(TableState state) {
    // Who asks again while being told waits for the next outcome.
    for (const Callback& callback : std::exchange(mCallbacks, {})) {
        if (callback) RunGuarded("refreshed table", [&] { callback(state); });
    }
}
