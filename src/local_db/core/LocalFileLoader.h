#pragma once

#include <optional>
#include <string>

// The files of the local database: texts, encrypted with the key of the settings. May be used on any thread.
namespace LocalFileLoader {

// Empty when there is no such file, nothing when there is one that can't be read. A text that is not
// encrypted is taken as it stands.
std::optional<std::string> GetData(const std::string& path);

bool SaveData(const std::string& path, const std::string& text);

}  // namespace LocalFileLoader
