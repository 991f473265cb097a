/*
 * Creates a uniquely named folder under the system's temporary one and deletes it in the
 * destructor.
 */
#include "base/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "base/Files.h"

TemporaryFolder::TemporaryFolder(const std::string& name) {
    std::error_code error;
    const std::filesystem::path parent = std::filesystem::temp_directory_path(error);
    mPath = parent / (name + "-XXXXXX");
    // `mkdtemp` replaces the six X in place, so `mPath` then holds the real name.
    if (error || !mkdtemp(mPath.data()))
        throw std::runtime_error(
            "There is no folder for temporary files: set TMPDIR to one that can be written to");
}

TemporaryFolder::~TemporaryFolder() { Files::Remove(mPath); }
