#pragma once

#include <unordered_map>

#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/results/BookReadingData.h"
#include "local_db/core/TableFiles.h"

// Readings that the server has taken, kept until its book data counts them.
class BookReadingDataCollector {
public:
    using Reading = Model::BookReadingDataTimestamped;
    using UserData = Model::BookUserData;

    BookReadingDataCollector(std::string additionalName, const IBookUserDataTable& bookUserData)
        : mAdditionalName(std::move(additionalName)), mBookUserData(bookUserData) {}

    // In two steps: reading, on whatever thread, answers how to take the content over.
    std::function<void()> ReadFile();
    void SaveToDisk() const { TableFiles::Save(GetPath(), MakeFile()); }
    void SaveSoon() const { TableFiles::SaveSoon(GetPath(), MakeFile()); }

    const Records<Reading>& GetData() const { return mData; }
    // `sentAt` is the server's time; without it there is no way to tell what is counted.
    void AddData(const Records<Model::BookReadingData>& readings, std::int64_t sentAt);
    // What a child read in a book after `fromTime`, the earliest first.
    Records<Reading> GetDatas(const std::string& bookId, const std::string& userId,
                              std::int64_t fromTime) const;

    // The record with what the server has not counted in it; the same when it counts everything.
    Record<UserData> MergeBookUserData(const std::string& bookId, const std::string& userId,
                                       std::int64_t fromTime, Record<UserData> userData) const;

    // Forgets what the server counts by now.
    void Optimize();

private:
    std::string GetPath() const;
    TableFiles::MakeText MakeFile() const;
    void SortByBook();  // after each change of the data

    std::string mAdditionalName;
    const IBookUserDataTable& mBookUserData;
    Records<Reading> mData;
    std::unordered_map<std::string, Records<Reading>> mByBook;  // and child, the earliest first
};
