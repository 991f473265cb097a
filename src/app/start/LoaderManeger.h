#pragma once

#include "data_model/ErrorCode.h"
#include "scene/Component.h"

class DatabaseTableBase;

enum class LoaderTableType { Book, BookUserData, Config };

template <>
struct EnumNames<LoaderTableType> {
    static constexpr std::array names{"Book", "BookUserData", "Config"};
};

// Refreshes the tables that the first screens can't do without.
class LoaderManeger : public Component {
public:
    struct TableItem {
        LoaderTableType tableType = LoaderTableType::Book;
        bool forced = false;  // also when it holds data
        bool skipableInCn = false;

        bool ready = false;   // the refresh has ended
        bool loaded = false;  // with data that can be used

        void Describe(Fields& f) {
            f("tableType", tableType)("forced", forced)("skipableInCn", skipableInCn);
        }
    };

    std::vector<TableItem> tables;
    Event<> EventTableAnswered;
    bool StartLoadDone = false;
    bool StartLoadFailed = false;

    void Describe(Fields& f) override;

    // Answers, once all have ended, whether all hold data that can be used.
    void RefreshTables(std::function<void(bool)> callback);
    // Whether the server is still asked for the configuration and the books.
    bool IsRefreshing() const;
    std::string GetTableStateInfo() const;  // "Book R1L1 / Config R0L0"

protected:
    void OnStart() override;

private:
    void StartLoad();  // again when a connection comes after it has failed
    Routine WatchTime();
    void Refresh(std::size_t index);
    void OnRefreshedTable(std::size_t index, bool isLoaded);
    void OnTableFailed(const std::string& message, Model::ErrorCode code, DatabaseTableBase& table);
    void OnStartLoadReady(bool isDone);

    std::vector<std::function<void(bool)>> mWaiting;
};
