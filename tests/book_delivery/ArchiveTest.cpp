/*
 * Packs and unpacks book archives on disk and compares what comes out, then feeds hand-made and
 * damaged archives to the unpacker. Pack compresses raw entries built with Head and Entry, and
 * Unpack extracts them into the folder, noting in `told` what the two callbacks report. The
 * constructor empties the root that the archive and the folder share, so a test starts without
 * either.
 */
#include <gtest/gtest.h>

#include "FullDisk.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/FormatError.h"
#include "base/Gzip.h"
#include "book_delivery/LirroCompresser.h"

namespace {

using namespace std::string_literals;

std::string Number(std::int32_t number) { return {reinterpret_cast<const char*>(&number), 4}; }

// An entry is the path length in characters, the path with two bytes a character, the data length
// and then the data. Putting a zero after each byte gives the right characters for ASCII paths.
std::string Head(const std::string& path, std::int32_t size) {
    std::string head = Number(std::int32_t(path.size()));
    for (const char c : path) head += {c, '\0'};
    return head + Number(size);
}

std::string Entry(const std::string& path, const std::string& data) {
    return Head(path, std::int32_t(data.size())) + data;
}

class ArchiveTest : public testing::Test {
protected:
    ArchiveTest() {
        Files::Remove(root);
        Files::CreateFolder(root);
    }

    void Pack(const std::string& content) const {
        GzipWriter stream(archive);
        stream.Write(content);
        stream.Close();
    }
    // Clears `told` first, so it describes the latest run alone.
    void Unpack(std::optional<std::int64_t> room = {}) {
        told.clear();
        LirroCompresser::DecompressToDirectory(
            archive, folder, [&](const std::string& path) { told += path + " "; },
            [&] { told += "finished"; }, room);
    }

    const std::string root = Folders::GetData() + "/archives";
    const std::string archive = root + "/book.lrr";
    const std::string folder = root + "/12_3";
    std::string told;
};

TEST_F(ArchiveTest, APackedFolderComesOutByteForByte) {
    std::string large(700'001, '\0');
    for (std::size_t i = 0; i < large.size(); ++i) large[i] = char(i * i / 7);
    const std::map<std::string, std::string> files{
        {"book.xml", "<book/>"}, {"empty", ""}, {"sounds/伞/🌂.ogg", large}};
    const std::string source = Folders::GetData() + "/source";
    for (const auto& [path, data] : files) Files::Write(source + "/" + path, data);

    // An ending slash on the source must not change the paths stored in the archive.
    for (const char* ending : {"", "/"}) {
        // The old text has 23 characters and the new one 7, so a tail left over from it would
        // show.
        Files::Write(folder + "/book.xml", "an older and longer one");
        Files::Write(folder + "/other", "stays");
        LirroCompresser::CompressDirectory(source + ending, archive);
        Unpack();
        EXPECT_EQ(told, "book.xml empty sounds/伞/🌂.ogg finished");
        for (const auto& [path, data] : files) EXPECT_TRUE(Files::Read(folder + "/" + path) == data) << path;
        EXPECT_EQ(Files::Read(folder + "/other"), "stays");
    }
}

TEST_F(ArchiveTest, ReadsBackslashesStrayBytesAndEmptyArchives) {
    // Three stray bytes are too few for the four of a path length, and the unpacker has to let
    // them pass.
    Pack(Entry("pages\\1.png", "one") + "xyz");
    Unpack();
    EXPECT_EQ(Files::Read(folder + "/pages/1.png"), "one");
    Pack("");
    Unpack();
    EXPECT_EQ(told, "finished");
}

TEST_F(ArchiveTest, ADamagedEntryIsRefusedAndLeavesNothing) {
    // The folder is root/12_3, so ../12_30/a lands in root/12_30, which a bare comparison of
    // beginnings would take for inside. The suffix of "a\0b"s keeps all three characters.
    // Head("abc", 1) has 4 + 6 + 4 bytes, and the first 7 end in the middle of the second
    // character. The 900 bytes announced last would fit the room of 1000, so that case fails for
    // its missing data.
    const std::pair<const char*, std::string> cases[] = {
        {"a neighbour with the same beginning", Entry("../12_30/a", "x")},
        {"out by backslashes", Entry("a\\..\\..\\b", "x")},
        {"rooted", Entry(root + "/a", "x")},
        {"a drive", Entry("C:\\a", "x")},
        {"NUL", Entry("a\0b"s, "x")},
        {"no path", Entry("", "x")},
        {"the folder itself", Entry(".", "x")},
        {"a negative path length", Number(-5) + Number(0)},
        {"an endless path", Number(0x7FFFFFFF)},
        {"a negative length", Head("a", -1)},
        {"cut in the head", Head("abc", 1).substr(0, 7)},
        {"cut in the data", Head("a", 900) + "little"}};
    for (const auto& [name, entry] : cases) {
        SCOPED_TRACE(name);
        Pack(Entry("first", "whole") + entry);
        EXPECT_THROW(Unpack(1000), FormatError);
        EXPECT_FALSE(told.ends_with("finished"));
        // No file may have landed beside the folder, and the whole entry before the damaged one
        // stays.
        EXPECT_EQ(Files::List(root), (std::vector{"12_3"s, "book.lrr"s}));
        EXPECT_EQ(Files::List(folder), std::vector{"first"s});
    }
}

TEST_F(ArchiveTest, ASmallArchiveHoldsNoHugeBook) {
    std::string entries;
    // An entry takes 10 bytes here, so 20,000 of them make 200,000 bytes of repetition, which gzip
    // shrinks to very little.
    for (int i = 0; i < 20'000; ++i) entries += Entry("a", "");
    for (const std::string& content : {entries, Entry("a", std::string(101 << 20, 'x'))}) {
        Pack(content);
        EXPECT_THROW(Unpack(), FormatError);
    }
}

TEST_F(ArchiveTest, AFileThatIsNoWholeGzipStreamIsRefused) {
    EXPECT_THROW(Unpack(), std::runtime_error);
    Pack(Entry("a", "whole"));
    const std::string whole = *Files::Read(archive);
    // A gzip stream ends with a checksum and the data length, four bytes each. Cutting four bytes
    // takes the length away while the packed data is still complete.
    for (const std::string& content : {""s, "<html>"s, whole.substr(0, whole.size() - 4)}) {
        Files::Write(archive, content);
        EXPECT_THROW(Unpack(), FormatError) << content.size();
    }
}

TEST_F(ArchiveTest, WantOfRoomIsNoDamage) {
    Pack(Entry("first", "whole") + Entry("a", std::string(5000, 'x')));
    // True only for a runtime_error that is no FormatError and that leaves just the first entry
    // behind.
    const auto fails = [&](std::optional<std::int64_t> room) {
        try {
            Unpack(room);
        } catch (const FormatError&) {
            return false;
        } catch (const std::runtime_error&) {
            return Files::List(folder) == std::vector{"first"s};
        }
        return false;
    };
    EXPECT_TRUE(fails(1000));
    // With no room given, the failure has to come from the writing itself. The archive is packed
    // before the disk fills up.
    const FullDisk disk(1000);
    EXPECT_TRUE(fails({}));
}

}  // namespace
