/*
 * Keeps a list of book records in memory and in one JSON file. Initialize fills the list,
 * InsertData and Clear change it and raise IsChanged, and SaveAll writes it out and lowers that
 * flag. The edits themselves don't touch the disk.
 */
#include "local_db/JsonDatabase.h"

#include <algorithm>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "content_log/Log.h"

namespace {

std::string GetPath() { return Folders::GetData() + "/libary.json"; }

}  // namespace

void LibaryDatabaseRecord::Describe(Fields& fields) {
    fields("mBookName", mBookName)("mIsFavourite", mIsFavourite)("mIsAssigned", mIsAssigned);
    fields("mIsRecomended", mIsRecomended)("mIsReadLater", mIsReadLater);
    fields("mIsAvailableOffline", mIsAvailableOffline)("mFileLocation", mFileLocation);
    fields("mIsCompleted", mIsCompleted)("mIsInProgress", mIsInProgress);
}

void JsonDatabase::Content::Describe(Fields& fields) { fields("mRecords", mRecords); }

void JsonDatabase::Initialize() {
    mContent = {};
    if (!Files::Exists(GetPath())) {
        SaveAll();
    } else if (const auto text = Files::Read(GetPath())) {
        try {
            Json::Read(*text, mContent);
        } catch (const FormatError& error) {
            LogWarning(GetPath() + ": " + error.what());
        }
    }
    OnChanged();
}

const LibaryDatabaseRecord& JsonDatabase::InsertData(LibaryDatabaseRecord record) {
    auto& records = mContent.mRecords;
    const auto known = std::find_if(records.begin(), records.end(),
                                    [&](const auto& each) { return each.mBookName == record.mBookName; });
    // A record with a known name is dropped, flags and all: the stored one comes back unchanged
    // and nothing is marked as changed. The reference points into the vector, so a later insertion
    // or Clear can invalidate it.
    if (known != records.end()) return *known;
    records.push_back(std::move(record));
    Change();
    return records.back();
}

void JsonDatabase::Clear() {
    mContent.mRecords.clear();
    Change();
}

void JsonDatabase::Change() {
    IsChanged = true;
    OnChanged();
}

void JsonDatabase::SaveAll() {
    // After a failed write IsChanged stays as it was, so unsaved edits still show.
    if (!Files::Write(GetPath(), Json::Write(mContent))) return;
    IsChanged = false;
    Log::Note("Data was Saved", "");
}
