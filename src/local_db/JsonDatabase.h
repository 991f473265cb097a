#pragma once

#include <string>
#include <vector>

#include "base/Event.h"

class Fields;

// What an older index of the library knew of a book.
struct LibaryDatabaseRecord {
    std::string mBookName;  // tells records apart
    bool mIsFavourite = false;
    bool mIsAssigned = false;
    bool mIsRecomended = false;
    bool mIsReadLater = false;
    bool mIsAvailableOffline = false;
    std::string mFileLocation;
    bool mIsCompleted = false;
    bool mIsInProgress = false;

    void Describe(Fields& fields);
};

// That index, kept in one file of its own. The program keeps the library's state in the tables.
class JsonDatabase {
public:
    static inline bool IsChanged = false;  // since it was last saved

    void Initialize();
    const LibaryDatabaseRecord& InsertData(LibaryDatabaseRecord record);  // or the one known by that name
    void Clear();
    void SaveAll();
    const std::vector<LibaryDatabaseRecord>& GetLibaryItems() const { return mContent.mRecords; }
    Event<> OnChanged;

private:
    struct Content {
        std::vector<LibaryDatabaseRecord> mRecords;
        void Describe(Fields& fields);
    };

    void Change();

    Content mContent;
};
