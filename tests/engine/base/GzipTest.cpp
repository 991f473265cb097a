/*
 * Writes a compressed file, reads it back in pieces and then spoils it in several ways. A missing
 * or plain file is refused on opening, a cut or damaged one while reading.
 */
#include "base/Gzip.h"

#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Folders.h"

namespace {

TEST(Gzip, ReadsInPiecesWhatWasWritten) {
    const std::string path = Folders::GetData() + "/stream.gz";
    Files::CreateFolder(Folders::GetData());
    std::string content;
    // Gives nearly 900,000 digits, and the largest product, 791,892,081, still fits an int.
    for (int i = 0; i < 100'000; ++i) content += std::to_string(i * 7919);
    GzipWriter writer(path);
    writer.Write(content);
    writer.Write("end");
    writer.Close();

    GzipReader reader(path);
    EXPECT_EQ(reader.Read(content.size()), content);
    // Both writes form one stream. Fewer characters than asked for mean the end, and after it
    // comes an empty text.
    EXPECT_EQ(reader.Read(10), "end");
    EXPECT_EQ(reader.Read(10), "");

    std::string file = *Files::Read(path);
    Files::Write(path, file.substr(0, file.size() / 2));
    // Asks for everything, as the fault shows only when reading gets there.
    EXPECT_THROW(GzipReader(path).Read(~std::size_t{0}), std::runtime_error) << "cut off";
    file[file.size() / 2] ^= 1;
    Files::Write(path, file);
    EXPECT_THROW(GzipReader(path).Read(~std::size_t{0}), std::runtime_error) << "damaged";
    Files::Write(path, "plain text");
    EXPECT_THROW(GzipReader{path}, std::runtime_error);
    EXPECT_THROW(GzipReader("missing"), std::runtime_error);
}

}  // namespace
