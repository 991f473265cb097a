#pragma once

#include <unordered_map>
#include <unordered_set>

#include "api/endpoints/IBookUserDataEndpoint.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/IDataSender.h"
#include "data_model/providers/IUserProvider.h"
#include "data_model/results/BookReadingData.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/core/FreeAside.h"
#include "local_db/kinds/DatabaseRemoteTable.h"
#include "local_db/kinds/ProviderWithoutLanguage.h"

struct BookUserDataFile : TableFile {
    Records<Model::BookUserData> mElements;         // as the server has them
    Records<Model::BookUserData> mChangedElements;  // changes that it has yet to confirm, in their order

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements)("mChangedElements", mChangedElements);
    }
};

// What children did with books. All look-ups see the server's records with the changes of this device in
// them, and each record with its book.
class DatabaseBookUserData : public DatabaseTableOf<BookUserDataFile, DatabaseRemoteTable>,
                             public ProviderWithoutLanguage<Model::BookUserData, IBookUserDataTable> {
public:
    using Item = Model::BookUserData;

    DatabaseBookUserData(IBookUserDataEndpoint& endpoint, Name name, const IUserProvider& users,
                         const IDataProvider<Model::Book>& books, DatabaseTableBase& bookTable);

    void SetReadings(const IDataSender<Model::BookReadingData>& readings) { mReadings = &readings; }

    void Save(const Item& item) override;
    void SendIfNeeded();

    Records<Item> GetAllActiveUserData() const override { return SelectActiveUserItems({}); }
    Record<Item> GetAciveUserDataByBookId(const std::string& bookId) const override;
    Records<Item> SelectActiveUserItems(const Predicate<Item>& predicate,
                                        const Order<Item>& order = {}) const override;

    SyncState GetState() const override { return GetSyncState(); }
    void ForgetView() { FreeAside(std::exchange(mView, nullptr)); }  // the books have changed

    // The key of a record: as the server names it.
    static std::string MakeId(const std::string& bookId, const std::string& userId) {
        return bookId + "_" + userId;
    }

private:
    using Items = OrderedMap<std::string, Record<Item>>;

    void AskServer() override;
    bool HasUnsentData() const override { return !database.mChangedElements.empty(); }
    void DatabaseLoaded() override { ForgetView(); }
    void SetData(const Records<Item>& items, const std::string& userId, int askedAt);
    std::unordered_set<std::string> GetUncounted() const;  // the keys of books with readings that wait
    Records<Item> KeepReadings(Records<Item> items) const;
    void SendChanges(const Item& item);  // of its book
    void SaveReturned(const Record<Item>& item, const Record<Item>& sent);

    const Items& GetItems() const override;
    void MergeInto(Items& items, const Predicate<Item>& isWanted) const;
    void OnItemChanged(const Item& item);

    IBookUserDataEndpoint& mEndpoint;
    const IUserProvider& mUsers;
    const IDataProvider<Model::Book>& mBooks;
    const IDataSender<Model::BookReadingData>* mReadings = nullptr;
    mutable std::shared_ptr<Items> mView;  // made when it is first asked for

    std::unordered_set<std::string> mSending;       // whose changes are on their way
    std::unordered_map<std::string, int> mSavedAt;  // the step in which the server confirmed a change
    int mSteps = 0;  // counts requests for the list and confirmed changes, to tell which came first
};
