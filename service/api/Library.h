#pragma once

#include <filesystem>

#include "http/Call.h"

// The books and all that is told about them. Lists are data files; what a book's folder shows by itself (its
// pages, its length, its version) is read from there.
class Library {
public:
    struct Places {
        std::filesystem::path data;    // the lists
        std::filesystem::path books;   // packed books, one folder each
        std::filesystem::path covers;  // their pictures
    };

    explicit Library(Places places);

    // Adds made-up books, which open as the real ones, until there are so many.
    void FillUp(int count);

    const Json& Get(const std::string& name) const { return mLists.at(name); }  // in both languages
    Json List(const std::string& name, const std::string& locale) const;
    Json Ids(const std::string& name) const;
    const Json* Find(const std::string& name, int id) const;
    const Json* FindBook(int id) const { return Find("v2/books", id); }
    Json GetLevels() const;  // the terms that name reading levels

    // The rows of the configuration.
    std::string GetSetting(const std::string& key) const;
    void SetSetting(const std::string& key, const std::string& value);

    std::string GetLatestUpdate() const;
    const std::string& GetArchive(int book);
    std::string ReadFile(const std::string& folder, const std::string& file) const;  // for links below /files
    std::string ReadVoice(const std::string& folder, const std::string& page) const;  // "wind.ogg"
    std::filesystem::path FindNarration(int book, const std::string& page) const;

private:
    void Complete(Json& book) const;

    Places mPlaces;
    Json mLists;
    std::map<int, std::string> mArchives;
};
