#pragma once

#include "base/Json.h"
#include "local_db/core/DatabaseTableBase.h"

// What all table files hold.
struct TableFile {
    DatabaseState::Dates mUpdateTime;
    bool mRemoteDataNeeded = false;  // then the rest counts for nothing

    void Describe(Fields& f) { f("mUpdateTime", mUpdateTime)("mRemoteDataNeeded", mRemoteDataNeeded); }
};

// Specialise for files whose records need more than reading.
template <class File>
struct TableFileReader {
    static File Read(const std::string& text) { return Json::Read<File>(text); }
};

// A table that keeps in memory what its file holds: a `File`, which derives from `TableFile`.
template <class File, class Base = DatabaseTableBase>
class DatabaseTableOf : public Base {
protected:
    using Base::Base;

    std::function<void()> Parse(const std::string& text) override {
        if (Json::FindMember(text, "mRemoteDataNeeded") == "true") return [this] { this->NoDataLoaded(); };
        auto file = std::make_shared<File>(TableFileReader<File>::Read(text));
        return [this, file] {
            database = std::move(*file);
            this->mState.LocalDataLoaded(database.mUpdateTime);
            this->DatabaseLoaded();
        };
    }

    TableFiles::MakeText MakeFile() override {
        database.mUpdateTime = this->mState.GetLatestUpdates();
        database.mRemoteDataNeeded = this->mState.RemoteDataNeeded() && !this->HasUnsentData();
        return [file = std::make_shared<const File>(database)] {
            return Json::Write(*file, {.isIndented = true});
        };
    }

    File database;
};
