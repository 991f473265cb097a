#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Files.h"
#include "base/Folders.h"

// Each test program has a data folder of its own, so that no test meets what another left.
int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const std::string data = testing::TempDir() + "reader-test-" + std::to_string(getpid());
    Folders::SetData(data);
    const int result = RUN_ALL_TESTS();
    Files::Remove(data);
    return result;
}
