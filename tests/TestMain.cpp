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

// GCC 12's leak checker misreads the graphics driver's thread-local block when that begins 16 bytes into a
// page.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// What the graphics driver keeps for itself.
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri.so"; }
