#include "base/Files.h"

#include <gtest/gtest.h>

#include "FullDisk.h"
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

    {
        const FullDisk disk(1000);
        EXPECT_FALSE(Files::Write(path, std::string(5000, 'x')));
    }
    EXPECT_EQ(Files::Read(path), "old");
    EXPECT_EQ(Files::List(Folders::GetData() + "/full"), Names{"file"});
}

}  // namespace
