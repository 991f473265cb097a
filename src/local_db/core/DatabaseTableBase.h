#pragma once

#include "data_model/ErrorCode.h"
#include "local_db/core/DatabaseState.h"
#include "local_db/core/TableFiles.h"

// A table of the local database: its file, its state, and the events of both.
class DatabaseTableBase : public Subscriber {
public:
    struct Name {
        std::string prefix;
        std::string record;  // kind of the records

        std::string GetFile() const { return prefix + record + ".json"; }
    };

    Event<> OnLocalDataAvailable;
    Event<> OnRemoteDataAvailable;
    Event<const std::string&, Model::ErrorCode> OnErrorOccured;

    // Grows whenever any table has taken over data of the server.
    static int GetRevision() { return revision; }

    const Name& GetName() const { return mName; }
    SyncState GetSyncState() const { return mState.Get(); }
    void DependOn(DatabaseTableBase& other) { mState.DependOn(other.mState); }
    bool DependsOn(const DatabaseTableBase& other) const { return mState.DependsOn(other.mState); }

    // Reads the file, unless that was done before.
    void LoadFromDisk();
    // The same in two steps: reading, on whatever thread, answers how to take the content over.
    std::function<void()> ReadFile();

    // A table whose file was not read yet never overwrites it.
    void SaveToDisk();       // written when it returns
    void SaveSoon();         // off the main loop
    void SaveInThisFrame();  // for what must survive the sudden end of the program

protected:
    explicit DatabaseTableBase(Name name);

    // On whatever thread: answers how to take over the content of a file. Throws when the text is of another
    // form.
    virtual std::function<void()> Parse(const std::string& text) = 0;
    virtual TableFiles::MakeText MakeFile() = 0;

    virtual bool HasUnsentData() const { return false; }  // made on this device: kept in any case
    virtual void DatabaseLoaded() {}
    virtual void NoDataLoaded() { mState.NoDataLoaded(); }
    virtual void DataStored() {}  // data of the server is in memory now
    virtual void OnErrorRecived(Model::ErrorCode) {}

    void Fail(const std::string& message, Model::ErrorCode code);
    ErrorMessage GetErrorCallback();

    // For callbacks that may come when the table is gone.
    template <class Call>
    auto WhileAlive(Call call) const {
        return [life = GetLife(), call = std::move(call)](auto&&... arguments) {
            if (life.IsAlive()) call(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    DatabaseState mState;

private:
    static inline int revision = 0;

    void TakeFile(const std::function<void()>& takeOver, std::string problem, bool isMissing);
    void OnStateUpdated(SyncState state, SyncState);
    std::string GetPath() const;

    Name mName;
};
