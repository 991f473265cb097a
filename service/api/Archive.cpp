/*
 * Packs a folder into a single compressed text. Pack collects the files and sorts them, AppendFile
 * writes each with its path and lengths into one buffer, and Gzip compresses that buffer in one
 * go, so the whole content is in memory at once.
 */
#include "api/Archive.h"

#include <zlib.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <vector>

#include "api/AppendNumber.h"

namespace fs = std::filesystem;

namespace {

void AppendFile(std::string& target, const fs::path& folder, const fs::path& file) {
    // Relative and with forward slashes, so the entry doesn't depend on where the folder lies.
    const std::u16string name = fs::relative(file, folder).generic_u16string();
    std::ifstream stream(file, std::ios::binary);
    const std::string content{std::istreambuf_iterator<char>(stream), {}};
    // The length counts UTF-16 units, not bytes: "a.png" is written as 5, followed by 10 bytes.
    AppendNumber(target, static_cast<std::uint32_t>(name.size()), 4);
    for (const char16_t unit : name) AppendNumber(target, unit, 2);
    AppendNumber(target, static_cast<std::uint32_t>(content.size()), 4);
    target += content;
}

std::string Gzip(std::string& text) {
    // Added to the window bits, this makes zlib write a gzip header and trailer instead of its
    // own.
    constexpr int gzip = 16;
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + gzip, 8, Z_DEFAULT_STRATEGY) !=
        Z_OK) {
        throw std::runtime_error("no gzip");
    }
    // deflateBound gives the most that the result can take, so a single call with Z_FINISH is
    // enough. The surplus is cut off afterwards.
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(text.data());
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}  // namespace

std::string Archive::Pack(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file() && !entry.path().filename().string().starts_with('.')) {
            files.push_back(entry.path());
        }
    }
    // A directory is listed in no fixed order. Sorting gives the same files the same order each
    // time.
    std::ranges::sort(files);
    std::string content;
    for (const fs::path& file : files) AppendFile(content, folder, file);
    return Gzip(content);
}
