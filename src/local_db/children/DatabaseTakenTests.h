#pragma once

#include <set>

#include "data_model/children/CompTest.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "local_db/kinds/DatabaseSenderTable.h"
#include "local_db/kinds/ProviderWithoutLanguage.h"

// Keeps the comprehension tests that were taken on this device until the server lists their answers. It reads
// as the server's table with those answers filled in, so no refresh takes them away.
class DatabaseTakenTests : public DatabaseTableOf<QueueFile<Model::CompTest>>,
                           public ProviderWithoutLanguage<Model::CompTest> {
public:
    DatabaseTakenTests(Name name, const IDataProvider<Model::CompTest>& listed, IDatabaseRemote& remote,
                       const IUserProvider& users);

    SyncState GetState() const override { return mListed.GetState(); }

    void Add(Model::CompTest taken);  // on the disk before the frame ends, and sent at once
    void SendIfNeeded();

private:
    const OrderedMap<std::string, Record<Model::CompTest>>& GetItems() const override;

    void Send(const Record<Model::CompTest>& test);
    void OnSent(const Record<Model::CompTest>& test);
    void ForgetListed();

    const IDataProvider<Model::CompTest>& mListed;
    IDatabaseRemote& mRemote;
    const IUserProvider& mUsers;
    std::set<Record<Model::CompTest>> mUnderWay;  // sent, and not answered yet
    mutable OrderedMap<std::string, Record<Model::CompTest>> mMerged;
};
