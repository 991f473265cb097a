#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/kinds/DatabaseRemoteTable.h"
#include "local_db/kinds/ProviderWithoutLanguage.h"

template <class T>
struct UserTableFile : TableFile {
    OrderedMap<std::string, Record<T>> mElements;  // of all users

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements);
    }
};

// Lists that each user of the account has, all in one table and whatever the language. They are fetched at
// every refresh.
template <class T>
class DatabaseUserSpecificTable : public DatabaseTableOf<UserTableFile<T>, DatabaseRemoteTable>,
                                  public ProviderWithoutLanguage<T> {
public:
    using Base = DatabaseTableOf<UserTableFile<T>, DatabaseRemoteTable>;

    DatabaseUserSpecificTable(UserSpecificEndpoint<T>& endpoint, DatabaseTableBase::Name name,
                              const IUserProvider& users);
    ~DatabaseUserSpecificTable() override;

    SyncState GetState() const override { return this->GetSyncState(); }

    // For what the server was just told of a user: lists that are on their way may lack it.
    void AwaitNewList(const std::string& userId, std::function<void()> onStored) {
        mAwaited.emplace_back(userId, std::move(onStored));
        this->RefreshAnew();
    }

private:
    const OrderedMap<std::string, Record<T>>& GetItems() const override { return this->database.mElements; }

    void AskServer() override {
        this->mState.UpdateRequestSent();
        const auto awaited = std::exchange(mAwaited, {});
        const auto onArrived = [=, this](const Records<T>& items, const std::string& userId) {
            this->UserDataArrived(userId, [=, this] {
                SetData(items, userId);
                for (const auto& [user, onStored] : awaited) {
                    if (user == userId) onStored();
                }
            });
        };
        mEndpoint.GetItems(this->WhileAlive(onArrived), this->GetUserErrorCallback());
    }

    // The user's earlier items go, and those of users who left the account.
    void SetData(const Records<T>& items, const std::string& userId) {
        if (items.empty()) return;
        OrderedMap<std::string, Record<T>> elements;
        for (const auto& [id, item] : this->database.mElements) {
            const std::string owner = item->GetUserId();
            if (owner != userId && mUsers.IsUserHavePermission(owner)) elements[id] = item;
        }
        for (const auto& item : items) elements[item->GetId()] = item;
        this->database.mElements = std::move(elements);
    }

    const IUserProvider& mUsers;
    UserSpecificEndpoint<T>& mEndpoint;
    std::vector<std::pair<std::string, std::function<void()>>> mAwaited;  // by user, of the next request
};

// Not inline, or whoever makes a table would compile its file format once more.
template <class T>
DatabaseUserSpecificTable<T>::DatabaseUserSpecificTable(UserSpecificEndpoint<T>& endpoint,
                                                        DatabaseTableBase::Name name,
                                                        const IUserProvider& users)
    : Base(std::move(name)), mUsers(users), mEndpoint(endpoint) {}

template <class T>
DatabaseUserSpecificTable<T>::~DatabaseUserSpecificTable() = default;
