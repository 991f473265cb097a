/*
 * Keeps one list on the device and asks for its date before fetching it. AskServer requests the
 * date, SetLatestUpdate either notifies at once or fetches the items, and DataStored saves the new
 * list and then notifies. The replies are wrapped in WhileAlive because they capture this, and
 * both requests use the same error callback.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/providers/IDataProviderSimple.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/kinds/DatabaseRemoteTable.h"

template <class T>
struct SimpleTableFile : TableFile {
    Records<T> mElements;

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements);
    }
};

// One list for all languages and users. It is fetched only when the server has a newer one.
template <class T>
class DatabaseSimpleTable : public DatabaseTableOf<SimpleTableFile<T>, DatabaseRemoteTable>,
                            public IDataProviderSimple<T> {
public:
    DatabaseSimpleTable(SimpleEndpoint<T>& endpoint, DatabaseTableBase::Name name)
        : DatabaseTableOf<SimpleTableFile<T>, DatabaseRemoteTable>(std::move(name)), mEndpoint(endpoint) {}

    Records<T> GetItems() const override { return this->database.mElements; }
    bool ServerConnected() const override { return true; }

private:
    void AskServer() override {
        this->mState.UpdateCheckRequested();
        mEndpoint.GetLatestUpdate(
            this->WhileAlive([this](std::optional<DateTime> date) { SetLatestUpdate(date); }),
            this->GetErrorCallback());
    }

    void SetLatestUpdate(std::optional<DateTime> date) {
        this->mState.LatestUpdateArrived(date, Translations::defaultLanguage);
        if (!this->mState.NeedsUpdate()) return Answer();
        this->mState.UpdateRequestSent();
        mEndpoint.GetItems(this->WhileAlive([this](const Records<T>& items) {
            this->LogArrival();
            // The setter copies items, as the reference belongs to the callback and may be gone by
            // the time the state runs it. The language is left empty, since the list has none.
            this->mState.RemoteDataArrived("", [=, this] { this->database.mElements = items; });
        }),
                           this->GetErrorCallback());
    }

    void DataStored() override {
        this->SaveSoon();
        Answer();
    }

    void Answer() { this->SendOneTimeNotification(this->mState.GetOfflineState()); }

    SimpleEndpoint<T>& mEndpoint;
};
