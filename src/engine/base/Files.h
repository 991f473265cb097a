#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whole files and their folders. What fails is logged with the path and the reason. May be used on any
// thread.
namespace Files {

bool Exists(const std::string& path);
// For paths from outside: where `path` stands in the folder, or "" when it leads out of it.
std::string JoinInside(const std::string& folder, const std::string& path);
bool IsFolder(const std::string& path);

// Nothing when the file is missing (which is not logged) or can't be read.
std::optional<std::string> Read(const std::string& path);

// Creates missing folders. The content stands beside the target until it is complete, so that a full disk or
// the end of the program leaves the old file whole.
bool Write(const std::string& path, std::string_view content);
// Replaces `to`, in one step. Creates missing folders.
bool Move(const std::string& from, const std::string& to);
// Waits until what was written to the file is on the disk.
bool Sync(const std::string& path);

// The names in a folder, sorted; none when there is no such folder.
std::vector<std::string> List(const std::string& folder);
bool CreateFolder(const std::string& folder);
// A file, or a folder with all that it holds. True when nothing is left, also when there was nothing.
bool Remove(const std::string& path);

}  // namespace Files
