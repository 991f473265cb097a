/*
 * Logs readings that were sent, so that their time and pages can be added to a book's user data
 * until that data includes them. mData is the list that the file holds; mByBook is an index over
 * the same records by book and user, and SortByBook has to rebuild it after each change to mData.
 * AddData puts readings in, MergeBookUserData adds them to a user data record, and Optimize drops
 * those already processed.
 */
#include "local_db/children/BookReadingDataCollector.h"

#include "base/Folders.h"
#include "base/Json.h"
#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/children/Pages.h"
#include "local_db/core/DatabaseMessageHandler.h"
#include "local_db/core/LocalFileLoader.h"

std::string BookReadingDataCollector::GetPath() const {
    return Folders::GetData() + "/" + mAdditionalName + "BookReadingDataCollector.json";
}

TableFiles::MakeText BookReadingDataCollector::MakeFile() const {
    // The lambda holds its own copy of the list, so the text can be made later while mData goes on
    // changing.
    return [data = mData] { return Json::Write(data, {.isIndented = true}); };
}

// Reads and parses at once, but touches mData only in the function it returns, so the caller
// decides when the data is taken over.
std::function<void()> BookReadingDataCollector::ReadFile() {
    const auto text = LocalFileLoader::GetData(GetPath());
    if (!text || text->empty()) {
        // An empty file is written anew; when no text could be got at all, the disk is left alone.
        return [this, canBeWritten = text.has_value()] {
            DatabaseMessageHandler::LogDebug("File not found BookReadingDataCollector " + mAdditionalName);
            if (canBeWritten) SaveToDisk();
        };
    }
    try {
        return [this, data = Json::Read<Records<Reading>>(*text)] {
            mData = data;
            SortByBook();
            DatabaseMessageHandler::LogDebug("Data Loaded from: " + GetPath() +
                                             " , tableName: BookReadingDataCollector " + mAdditionalName);
        };
    } catch (const std::exception& error) {
        return [this, reason = std::string(error.what())] {
            DatabaseMessageHandler::LogDebug("BookReadingDataCollector " + mAdditionalName + ": " + reason +
                                             " ");
        };
    }
}

void BookReadingDataCollector::AddData(const Records<Model::BookReadingData>& readings, std::int64_t sentAt) {
    if (sentAt == 0) return;
    for (const auto& reading : readings) {
        // A record that was sent twice is one reading.
        const auto isSame = [&](const auto& known) { return known->id == reading->id; };
        // mData grows within the loop, so a repeat inside the same batch is caught too.
        if (std::ranges::any_of(mData, isSame)) continue;
        auto logged = std::make_shared<Reading>();
        static_cast<Model::BookReadingData&>(*logged) = *reading;
        logged->sentAt = sentAt;
        mData.push_back(std::move(logged));
    }
    SortByBook();
}

void BookReadingDataCollector::SortByBook() {
    mByBook.clear();
    for (const auto& reading : mData)
        mByBook[DatabaseBookUserData::MakeId(reading->GetBookId(), reading->GetUserId())].push_back(reading);
    for (auto& [id, readings] : mByBook)
        std::ranges::stable_sort(readings, {}, [](const auto& reading) { return reading->sentAt; });
}

Records<BookReadingDataCollector::Reading> BookReadingDataCollector::GetDatas(const std::string& bookId,
                                                                              const std::string& userId,
                                                                              std::int64_t fromTime) const {
    const auto known = mByBook.find(DatabaseBookUserData::MakeId(bookId, userId));
    if (bookId.empty() || userId.empty() || known == mByBook.end()) return {};
    Records<Reading> found;
    // Strictly later: with readings sent at 100, 200 and 300 and a fromTime of 200, only the last
    // is found. A reading without sentAt is not found, since an empty optional compares less than
    // a number.
    std::ranges::copy_if(known->second, std::back_inserter(found),
                         [&](const auto& reading) { return reading->sentAt > fromTime; });
    return found;
}

Record<Model::BookUserData> BookReadingDataCollector::MergeBookUserData(const std::string& bookId,
                                                                        const std::string& userId,
                                                                        std::int64_t fromTime,
                                                                        Record<UserData> userData) const {
    const auto readings = GetDatas(bookId, userId, fromTime);
    // With nothing to add, the given record goes back as it is, null included.
    if (readings.empty()) return userData;
    auto merged = std::make_shared<UserData>();
    if (userData) {
        *merged = *userData;
    } else {
        merged->userId = userId;
        merged->bookId = bookId;
    }
    for (const auto& reading : readings) {
        // A missing time counts as 0. With 120 stored, readings of 30 and 45 give 195.
        merged->timeSpent = merged->timeSpent.value_or(0) + reading->duration;
        merged->pagesVisited =
            UnitePages(merged->pagesVisited.value_or(std::vector<int>()), reading->pagesVisited);
    }
    return merged;
}

void BookReadingDataCollector::Optimize() {
    std::erase_if(mData, [&](const auto& reading) {
        const auto id = DatabaseBookUserData::MakeId(reading->GetBookId(), reading->GetUserId());
        // With a lastProcessedAt of 500, a reading sent at 500 goes and one sent at 501 stays.
        // Where the user data or either time is missing, the reading is kept.
        const auto counted = mBookUserData.GetById(id);
        return counted && counted->lastProcessedAt && reading->sentAt &&
               *counted->lastProcessedAt >= *reading->sentAt;
    });
    SortByBook();
}
