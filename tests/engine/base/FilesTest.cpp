/*
 * Checks reading, writing, listing and removing on the real file system, also when the disk is
 * full or no file handle is free. A write that fails must leave the earlier content and no other
 * file beside it.
 */
#include "base/Files.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include "FullDisk.h"
#include "base/Folders.h"

namespace {

using Names = std::vector<std::string>;

TEST(Files, WritesIntoMissingFoldersAndReadsBack) {
    const std::string folder = Folders::GetData() + "/files";
    // The length is given because the zero byte would otherwise end the text after its first
    // letter.
    const std::string content("a\0b\r\n", 5);
    EXPECT_FALSE(Files::Read(folder + "/b/c.txt"));
    ASSERT_TRUE(Files::Write(folder + "/b/c.txt", content));
    ASSERT_TRUE(Files::Write(folder + "/a.txt", ""));
    EXPECT_EQ(Files::Read(folder + "/b/c.txt"), content);
    EXPECT_EQ(Files::Read(folder + "/a.txt"), "");
    // Names come sorted, with folders among the files but without what is inside them. Remove
    // takes a folder with its content, and a missing folder lists as empty.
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
        // The limit ends with this block, before the results are read.
        const FullDisk disk(1000);
        EXPECT_FALSE(Files::Write(path, std::string(5000, 'x')));
    }
    EXPECT_EQ(Files::Read(path), "old");
    EXPECT_EQ(Files::List(Folders::GetData() + "/full"), Names{"file"});
}

TEST(Files, SomethingCanBeWrittenWithoutAFreeHandle) {
    const std::string path = Folders::GetData() + "/handles/file";
    rlimit before{};
    getrlimit(RLIMIT_NOFILE, &before);
    // Only the soft limit is lowered. The hard one stays, as a process without privileges could
    // not raise it again.
    const rlimit few{200, before.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    std::vector<int> taken;
    // Opens files until none can be opened, which the limit of 200 makes quick.
    for (int handle; (handle = open("/dev/null", O_RDONLY)) >= 0;) taken.push_back(handle);
    // The second write shows that the first one has not used up for good what made it possible.
    for (const char* content : {"a", "b"}) EXPECT_TRUE(Files::Write(path, content));
    for (const int handle : taken) close(handle);
    setrlimit(RLIMIT_NOFILE, &before);
    EXPECT_EQ(Files::Read(path), "b");
}

}  // namespace
