/*
 * Packs a folder into one gzip stream and unpacks it again. An entry is the path's length, the
 * path in UTF-16, the data's length and the data, with numbers in little-endian order; there is no
 * count, so the end of the stream ends the list. Unpacking checks an entry's size and path before
 * it writes the file. Errors are thrown: FormatError for a damaged archive, runtime_error for
 * trouble with the disk. The finished callback runs on success alone.
 */
#include "book_delivery/LirroCompresser.h"

#include <filesystem>
#include <fstream>

#include "base/Files.h"
#include "base/FormatError.h"
#include "base/Gzip.h"
#include "base/Utf16.h"

namespace {

namespace fs = std::filesystem;

// In UTF-16 units, as the stored length counts them, not in bytes of UTF-8.
constexpr std::int32_t longestPath = 4096;
constexpr std::int32_t pieceSize = 1 << 18;

// Far above what any honest book has, whose pictures, sounds and films are packed already.
constexpr int mostEntries = 10'000;
// The larger of the two limits holds: a 5 MiB archive may unpack to 100 MiB, a 20 MiB one to 200
// MiB.
constexpr std::int64_t mostGrowth = 10;
constexpr std::int64_t alwaysAllowedSize = 100 << 20;

// The lowest byte comes first: 258 in 4 bytes is 2, 1, 0, 0.
std::string ToLittleEndian(std::size_t number, int byteCount) {
    std::string bytes;
    for (int i = 0; i < byteCount; ++i) bytes += char(number >> 8 * i);
    return bytes;
}

// Each byte is made unsigned before the shift, or one above 127 could spread its sign over the
// higher bits. Four bytes of 255 give -1, so callers must expect negative lengths.
std::int32_t FromLittleEndian(std::string_view bytes) {
    std::uint32_t number = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i) number |= std::uint32_t(std::uint8_t(bytes[i])) << 8 * i;
    return std::int32_t(number);
}

void CompressFile(const fs::path& folder, const std::string& relativePath, GzipWriter& stream) {
    const auto data = Files::Read(folder / relativePath);
    // The length is stored in 4 bytes and read back as a signed number, so a file of 2 GiB or more
    // can't be packed.
    if (!data || !std::in_range<std::int32_t>(data->size())) {
        throw std::runtime_error("can't pack " + relativePath);
    }
    const std::u16string units = ToUtf16(relativePath);
    std::string head = ToLittleEndian(units.size(), 4);
    for (const char16_t unit : units) head += ToLittleEndian(unit, 2);
    stream.Write(head + ToLittleEndian(data->size(), 4));
    stream.Write(*data);
}

// Leaves enough for the tables, so that a book too large for the disk costs nobody their reading.
std::int64_t FindRoom(fs::path folder) {
    constexpr std::int64_t reserve = 16 << 20;
    // The target may not exist yet, and free space can be asked for an existing path only, so this
    // climbs to the nearest parent that does. The path is made absolute first, so the climb ends
    // at the root at the latest.
    for (folder = fs::absolute(folder); !fs::exists(folder);) folder = folder.parent_path();
    return std::int64_t(fs::space(folder).available) - reserve;
}

// Reads one entry per call. The stream's position, the two size budgets and the entry count carry
// over from call to call, so an object serves for one archive.
class Unpacker {
public:
    Unpacker(const std::string& archive, std::string folder, std::int64_t room)
        : mStream(archive),
          mFolder(std::move(folder)),
          mRoom(room),
          mLeft(std::max(std::int64_t(fs::file_size(archive)) * mostGrowth, alwaysAllowedSize)) {}

    // False when the stream ends before another entry.
    bool DecompressFile(const LirroCompresser::ProgressDelegate& progress) {
        const std::string pathLength = mStream.Read(4);
        if (pathLength.size() < 4) return false;
        if (++mEntries > mostEntries) throw Damaged("too many files");
        const std::string path = ReadPath(FromLittleEndian(pathLength));
        if (progress) progress(path);

        const std::int32_t size = FromLittleEndian(ReadExactly(4));
        // Must come before the subtractions: a negative size would enlarge both budgets.
        if (size < 0) throw Damaged("a negative length");
        // Both budgets cover the whole archive and are charged before the entry is written, so an
        // oversized one fails before its file is created.
        if ((mLeft -= size) < 0) throw Damaged("far larger than its archive");
        if ((mRoom -= size) < 0) throw std::runtime_error("not enough room to unpack the archive");
        const fs::path file = FindTarget(path);
        fs::create_directories(file.parent_path());
        WriteData(file, size);
        return true;
    }

private:
    static FormatError Damaged(const std::string& why) { return FormatError("a damaged archive: " + why); }

    std::string ReadExactly(std::int32_t size) {
        std::string bytes = mStream.Read(std::size_t(size));
        if (std::ssize(bytes) < size) throw Damaged("it ends inside an entry");
        return bytes;
    }

    std::string ReadPath(std::int32_t length) {
        if (length > longestPath) throw Damaged("too long a path");
        std::u16string units;
        for (std::int32_t i = 0; i < length; ++i) units += char16_t(FromLittleEndian(ReadExactly(2)));
        return ToUtf8(units);
    }

    // Paths have the separator of the system that packed them.
    fs::path FindTarget(std::string path) const {
        // Done first, so that the checks below meet one kind of separator: "C:\a" becomes "C:/a",
        // which the drive test recognizes.
        std::ranges::replace(path, '\\', '/');
        const fs::path file = Files::JoinInside(mFolder, path);
        const bool hasDrive = path.size() > 2 && path.substr(1, 2) == ":/";
        if (file.empty() || hasDrive || path.find('\0') != path.npos || fs::is_directory(file)) {
            throw Damaged("a path names no file in the book's folder");
        }
        return file;
    }

    void WriteData(const fs::path& file, std::int32_t size) {
        std::ofstream out(file, std::ios::binary);
        if (!out) throw std::runtime_error("can't write " + file.string());
        try {
            // Goes in pieces, so a large file needn't fit into memory: 600,000 bytes are written
            // as 262,144, 262,144 and 75,712. An empty file skips the loop but is still created.
            for (; size > 0 && out; size -= pieceSize) out << ReadExactly(std::min(size, pieceSize));
            // Buffered bytes may fail as late as here. This also catches a loop that stopped early
            // because a write failed.
            if (!out.flush()) throw std::runtime_error("can't write " + file.string());
        } catch (...) {
            // Removes the unfinished file; those of earlier entries stay.
            Files::Remove(file);
            throw;
        }
    }

    GzipReader mStream;
    const std::string mFolder;
    std::int64_t mRoom;
    std::int64_t mLeft;  // bytes that the book may still have
    int mEntries = 0;
};

}  // namespace

void LirroCompresser::CompressDirectory(const std::string& folder, const std::string& archive,
                                        const ProgressDelegate& progress, const FinishedDelegate& finished) {
    std::vector<std::string> paths;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) paths.push_back(entry.path().lexically_relative(folder));
    }
    // The order in which a folder is listed isn't fixed; sorting makes it the same for the same
    // paths.
    std::ranges::sort(paths);

    GzipWriter stream(archive);
    for (const std::string& path : paths) {
        if (progress) progress(path);
        CompressFile(folder, path, stream);
    }
    // Closed before the callback, which can then count on a finished archive.
    stream.Close();
    if (finished) finished();
}

void LirroCompresser::DecompressToDirectory(const std::string& archive, const std::string& folder,
                                            const ProgressDelegate& progress,
                                            const FinishedDelegate& finished,
                                            std::optional<std::int64_t> room) {
    // Free space is measured once, before the first entry, unless the caller sets the room.
    Unpacker unpacker(archive, folder, room ? *room : FindRoom(folder));
    while (unpacker.DecompressFile(progress)) continue;
    if (finished) finished();
}
