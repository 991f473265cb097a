#pragma once

#include "data_model/providers/IDatabaseRemote.h"
#include "local_db/core/DatabaseTableBase.h"

// A table that the server keeps up to date. Everybody who asks for a refresh is answered once, by the next
// outcome.
class DatabaseRemoteTable : public DatabaseTableBase, public IDatabaseRemote {
public:
    void RefreshTable(Callback callback, bool forced = false) override;
    virtual void ForceRefresh();

protected:
    explicit DatabaseRemoteTable(Name name);

    virtual void AskServer() = 0;
    void RefreshAnew();                                   // asks once more if an answer is on its way
    virtual void OnRefreshReqested() { ForceRefresh(); }  // by a table that needs this one
    void DataStored() override;
    void OnErrorRecived(Model::ErrorCode) override { SendOneTimeNotification(TableState::ConnectionNeeded); }

    // For lists of users. An answer for an account that was left meanwhile counts for nothing, and whoever
    // waits gets the lists of the account that is signed in now.
    void UserDataArrived(const std::string& key, DatabaseState::Step store);
    ErrorMessage GetUserErrorCallback();

    void LogArrival() const;
    void SendOneTimeNotification(TableState state);

private:
    void NotForceRefresh();
    void AskServerUnlessBusy();
    TableState LoadOfflineState();
    bool IsOutdated();

    std::vector<Callback> mCallbacks;
    std::int64_t mSession = 0;  // of the last request
};
