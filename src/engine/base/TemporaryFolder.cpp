#include "base/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "base/Files.h"

TemporaryFolder::TemporaryFolder(const std::string& name)
    : mPath(std::filesystem::temp_directory_path() / (name + "-XXXXXX")) {
    if (!mkdtemp(mPath.data())) throw std::runtime_error("no new folder at " + mPath);
}

TemporaryFolder::~TemporaryFolder() { Files::Remove(mPath); }
