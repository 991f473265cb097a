#pragma once

#include <unordered_set>

#include "api/endpoints/Endpoint.h"
#include "base/Clock.h"
#include "data_model/providers/IDataSender.h"
#include "data_model/providers/IUserProvider.h"
#include "data_model/results/BookReadingData.h"
#include "data_model/results/GamePlayResultConverter.h"
#include "local_db/core/DatabaseTableOf.h"

template <class T>
struct QueueFile : TableFile {
    std::vector<std::shared_ptr<T>> mElements;      // yet to be sent
    std::vector<std::shared_ptr<T>> mSentElements;  // taken by the server, but not seen in its data yet
    std::shared_ptr<T> mUnfinished;                 // what a child is doing now

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements)("mSentElements", mSentElements)("mUnfinished", mUnfinished);
    }
};

// Results that lack a counter are of no use to the server.
template <>
struct TableFileReader<QueueFile<Model::GamePlayResult>> {
    struct Lists : TableFile {
        std::vector<JsonText> mElements;
        std::vector<JsonText> mSentElements;

        void Describe(Fields& f) {
            TableFile::Describe(f);
            f("mElements", mElements)("mSentElements", mSentElements);
        }
    };

    static QueueFile<Model::GamePlayResult> Read(const std::string& text) {
        const auto lists = Json::Read<Lists>(text);
        return {{lists.mUpdateTime, lists.mRemoteDataNeeded},
                GamePlayResultConverter::ConvertStored(lists.mElements),
                GamePlayResultConverter::ConvertStored(lists.mSentElements),
                nullptr};
    }
};

// A queue of what children did, until the server has taken it. It is on disk before the frame ends in which
// it changed, so that nothing is lost whatever happens to the program; after that, a record may be sent
// twice.
template <class T>
class DatabaseSenderTable : public DatabaseTableOf<QueueFile<T>>, public IDataSender<T> {
public:
    using Queue = std::vector<std::shared_ptr<T>>;

    Event<> OnChanged;                                  // the server has taken some
    Event<const Records<T>&, std::int64_t> OnSentData;  // which, and its time then

    DatabaseSenderTable(IMultipleSendEndpoint<T>& endpoint, DatabaseTableBase::Name name,
                        const IUserProvider& users);
    ~DatabaseSenderTable() override;

    // Each time with all that was done so far. What is sent takes its place; if the program ends before, it
    // is queued at the next start.
    void KeepUnfinished(std::shared_ptr<T> data) {
        this->LoadFromDisk();
        this->database.mUnfinished = std::move(data);
        this->SaveSoon();
    }

    void SendData(std::shared_ptr<T> data, bool requireSend = true) override {
        this->LoadFromDisk();
        this->database.mUnfinished.reset();
        Append(std::move(data));
        this->mState.SetStateToUpToDate();
        this->SaveInThisFrame();
        if (requireSend) SendIfNeeded();
    }

    const Queue& GetQueue() const { return this->database.mElements; }

    Records<T> GetQueued() const override { return {GetQueue().begin(), GetQueue().end()}; }

    Records<T> GetNotSent() const override {
        const Queue& sent = this->database.mSentElements;
        Records<T> records(sent.begin(), sent.end());
        records.insert(records.end(), GetQueue().begin(), GetQueue().end());
        return records;
    }

    void ForgetTaken(const std::string& userId) override {
        const auto isOfUser = [&](const auto& record) { return record->GetUserId() == userId; };
        if (std::erase_if(this->database.mSentElements, isOfUser) > 0) this->SaveInThisFrame();
    }

    // Only what it had taken of this record's user up to then: its data may lack what came later.
    void ForgetTakenUntil(const Record<T>& last) {
        Queue& sent = this->database.mSentElements;
        const auto found = std::find(sent.begin(), sent.end(), last);
        if (found == sent.end()) return;
        const auto isOfUser = [&](const auto& record) { return record->GetUserId() == last->GetUserId(); };
        sent.erase(std::remove_if(sent.begin(), found + 1, isOfUser), found + 1);
        this->SaveInThisFrame();
    }

    // Sends all that is queued and not under way, each user's records in one request.
    void SendIfNeeded() {
        std::erase_if(this->database.mElements, [](const auto& record) { return !IsValid(record); });
        std::vector<std::string> users;
        for (const auto& record : this->database.mElements) {
            const std::string user = record->GetUserId();
            if (std::ranges::find(users, user) == users.end()) users.push_back(user);
        }
        for (const std::string& user : users) {
            if (mUsers.IsUserHavePermission(user)) Send(user);
        }
    }

protected:
    bool HasUnsentData() const override { return this->database.mUnfinished || !GetQueue().empty(); }

    void DatabaseLoaded() override {
        if (!this->database.mUnfinished) return;
        Append(std::exchange(this->database.mUnfinished, nullptr));
        this->SaveInThisFrame();
    }

private:
    using Ids = std::unordered_set<std::string>;

    static bool IsValid(const std::shared_ptr<T>& record) {
        if constexpr (std::is_same_v<T, Model::BookReadingData>) {
            return record && record->IsDataValid();
        } else {
            return record != nullptr;
        }
    }

    void Append(std::shared_ptr<T> data) {
        data->id = MakeId();
        this->database.mElements.push_back(std::move(data));
    }

    // The time in ticks; a later one when several records come at once.
    std::string MakeId() const {
        std::int64_t ticks = Clock::GetNow().ticks;
        while (IsUsed(std::to_string(ticks))) ++ticks;
        return std::to_string(ticks);
    }
    bool IsUsed(const std::string& id) const {
        const auto hasId = [&](const auto& record) { return record->id == id; };
        return std::ranges::any_of(this->database.mElements, hasId) ||
               std::ranges::any_of(this->database.mSentElements, hasId);
    }

    void Send(const std::string& user) {
        Queue records;
        std::ranges::copy_if(this->database.mElements, std::back_inserter(records), [&](const auto& record) {
            return record->GetUserId() == user && !mUnderWay.contains(record->GetId());
        });
        if (records.empty()) return;
        Ids ids;
        for (const auto& record : records) ids.insert(record->GetId());
        mUnderWay.insert(ids.begin(), ids.end());
        const auto onSuccess = [this, ids](std::int64_t sentAt) {
            EndSending(ids);
            DataSent(ids, sentAt);
        };
        const auto onError = [this, ids](const std::string& message, Model::ErrorCode code) {
            EndSending(ids);
            this->Fail(message, code);
        };
        mEndpoint.SendData(this->WhileAlive(onSuccess), this->WhileAlive(onError), records, user);
    }

    void EndSending(const Ids& ids) {
        for (const std::string& id : ids) mUnderWay.erase(id);
    }

    void DataSent(const Ids& ids, std::int64_t sentAt) {
        Queue& queue = this->database.mElements;
        const auto taken = std::stable_partition(
            queue.begin(), queue.end(), [&](const auto& record) { return !ids.contains(record->GetId()); });
        const Records<T> newlyTaken(taken, queue.end());
        Queue& sent = this->database.mSentElements;
        sent.insert(sent.end(), taken, queue.end());
        queue.erase(taken, queue.end());
        this->SaveInThisFrame();
        OnChanged();
        OnSentData(newlyTaken, sentAt);
    }

    const IUserProvider& mUsers;
    IMultipleSendEndpoint<T>& mEndpoint;
    Ids mUnderWay;  // sent, and not answered yet
};

// Not inline, or whoever makes a table would compile its file format once more.
template <class T>
DatabaseSenderTable<T>::DatabaseSenderTable(IMultipleSendEndpoint<T>& endpoint, DatabaseTableBase::Name name,
                                            const IUserProvider& users)
    : DatabaseTableOf<QueueFile<T>>(std::move(name)), mUsers(users), mEndpoint(endpoint) {}

template <class T>
DatabaseSenderTable<T>::~DatabaseSenderTable() = default;
