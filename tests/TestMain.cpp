#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "base/Background.h"
#include "base/Folders.h"

// Tests run side by side: each program has files and a data folder of its own, and meets nothing of another.
int main(int argc, char** argv) {
    std::string folder = std::filesystem::temp_directory_path() / "reader-test-XXXXXX";
    if (!mkdtemp(folder.data())) return 1;
    setenv("TEST_TMPDIR", folder.c_str(), 1);
    Folders::SetData(folder + "/data");

    testing::InitGoogleTest(&argc, argv);
    const int result = RUN_ALL_TESTS();
    Background::Stop();
    std::filesystem::remove_all(folder);
    return result;
}
