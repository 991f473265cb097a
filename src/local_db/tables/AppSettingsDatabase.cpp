/*
 * Keeps the device's settings table and lists the book files found in the LRR folder, reading
 * their sizes from disk at every call.
 */
#include "local_db/tables/AppSettingsDatabase.h"

#include <filesystem>

#include "base/Files.h"
#include "local_db/LrrPaths.h"

AppSettingsDatabase::AppSettingsDatabase(Name name) : DatabaseTableOf(std::move(name)) {}

std::vector<BookFileHandle> AppSettingsDatabase::LrrFiles() const {
    std::vector<BookFileHandle> files;
    for (const std::string& name : Files::List(LrrPaths::PathBase())) {
        const std::string path = LrrPaths::PathBase() + "/" + name;
        std::error_code error;
        const auto size = std::filesystem::file_size(path, error);
        // The overload with an error code doesn't throw, so a file that vanishes after the listing
        // is merely left out.
        if (!error) files.push_back({LrrPaths::GetBookId(path), static_cast<float>(size), path});
    }
    return files;
}
