#pragma once

#include <functional>
#include <string>

// Writes the files of the local database, encrypted, in the way of `SavedFiles`.
namespace TableFiles {

// Makes the text to be written, on whatever thread.
using MakeText = std::function<std::string()>;

bool Save(const std::string& path, MakeText makeText);      // written when it returns
void SaveSoon(const std::string& path, MakeText makeText);  // off the main loop

}  // namespace TableFiles
