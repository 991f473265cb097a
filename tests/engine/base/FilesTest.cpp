#include "base/Files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "base/Folders.h"

namespace {

using Names = std::vector<std::string>;

TEST(Files, WritesIntoMissingFoldersAndReadsBack) {
    const std::string folder = Folders::GetData() + "/files";
    const std::string content("a\0b\r\n", 5);
    EXPECT_FALSE(Files::Read(folder + "/b/c.txt"));
    ASSERT_TRUE(Files::Write(folder + "/b/c.txt", content));
    ASSERT_TRUE(Files::Write(folder + "/a.txt", ""));
    EXPECT_EQ(Files::Read(folder + "/b/c.txt"), content);
    EXPECT_EQ(Files::Read(folder + "/a.txt"), "");
    EXPECT_EQ(Files::List(folder), (Names{"a.txt", "b"}));
    EXPECT_TRUE(Files::IsFolder(folder + "/b"));
    EXPECT_FALSE(Files::Read(folder + "/b")) << "a folder has no content";
    EXPECT_TRUE(Files::Remove(folder));
    EXPECT_FALSE(Files::Exists(folder));
    EXPECT_EQ(Files::List(folder), Names());
}

TEST(Files, AFullDiskLeavesTheOldFile) {
    const std::string path = Folders::GetData() + "/full/file";
    ASSERT_TRUE(Files::Write(path, "old"));

    // A limit on the size of files fails the write halfway, as a full disk does.
    const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit old{};
    getrlimit(RLIMIT_FSIZE, &old);
    const rlimit small{1000, old.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    const bool isWritten = Files::Write(path, std::string(5000, 'x'));
    setrlimit(RLIMIT_FSIZE, &old);
    std::signal(SIGXFSZ, oldHandler);

    EXPECT_FALSE(isWritten);
    EXPECT_EQ(Files::Read(path), "old");
    EXPECT_EQ(Files::List(Folders::GetData() + "/full"), Names{"file"});
}

}  // namespace
