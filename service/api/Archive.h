#pragma once

#include <filesystem>
#include <string>

namespace Archive {

// All files of a folder in one gzip stream: the length of the path in UTF-16 units, the path, the length of
// the file, the file. Numbers have 32 bits, the lowest byte first. Hidden files stay out.
std::string Pack(const std::filesystem::path& folder);

}  // namespace Archive
