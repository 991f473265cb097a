#pragma once

#include <filesystem>

#include "http/Call.h"

// The books and all that is told about them. Lists are data files; what a book's folder shows by itself (its
// pages, its length, its version) is read from there.
class Library {
public:
    struct Places {
        std::filesystem::path data;    // catalogue.json and questions.json
        std::filesystem::path books;   // packed books, one folder each
        std::filesystem::path covers;  // their pictures
    };

    explicit Library(Places places);

    // Adds made-up books, which open as the real ones, until there are so many.
    void FillUp(int count);

    Json List(const std::string& name, const std::string& locale) const;
    Json Ids(const std::string& name) const;
    const Json* FindBook(int id) const;
    Json GetLevels() const;  // the terms that name reading levels

    std::string GetLatestUpdate() const;
    const std::string& GetArchive(int book);
    std::string ReadFile(const std::string& folder, const std::string& file) const;  // for links below /files
    std::string ReadVoice(const std::string& folder, const std::string& page) const;  // "wind.ogg"

private:
    void Complete(Json& book) const;

    Places mPlaces;
    Json mLists;
    std::map<int, std::string> mArchives;
};
