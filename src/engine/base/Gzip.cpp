/*
 * Reads and writes gzip files through zlib in pieces of limited size, and turns its error codes
 * into exceptions. The file handle is owned by a smart pointer that closes it without looking at
 * the result, so a writer must be closed explicitly to learn of a late failure.
 */
#include "base/Gzip.h"

#include <zlib.h>

#include <cerrno>
#include <stdexcept>

#include "base/FormatError.h"

namespace {

// Nobody tells beforehand how much a stream holds, and a damaged one may ask for anything.
constexpr std::size_t chunkSize = 1 << 18;

GzipFile Open(const std::string& path, const char* mode) {
    GzipFile file(gzopen(path.c_str(), mode));
    if (!file) throw std::runtime_error("can't open " + path);
    return file;
}

}  // namespace

void GzipCloser::operator()(gzFile_s* file) const { gzclose(file); }

GzipReader::GzipReader(const std::string& path) : mFile(Open(path, "rb")) {
    // zlib passes files without a gzip header through unchanged, so plain content has to be
    // refused here.
    if (gzdirect(mFile.get())) throw FormatError(path + " is no gzip file");
}

std::string GzipReader::Read(std::size_t size) {
    std::string bytes;
    while (bytes.size() < size) {
        const std::size_t start = bytes.size();
        // Room grows with what really arrives: 600000 bytes are asked for as 262144, 524288 and
        // 600000, so a wrong size costs one chunk at most.
        bytes.resize(std::min(size, start + chunkSize));
        const int count =
            gzread(mFile.get(), bytes.data() + start, static_cast<unsigned>(bytes.size() - start));
        // A stream that is cut short can still deliver bytes with a good count; only the error
        // state tells.
        int error = Z_OK;
        gzerror(mFile.get(), &error);
        if (count < 0 || error != Z_OK) throw FormatError("a damaged gzip stream");
        bytes.resize(start + static_cast<std::size_t>(count));
        if (count == 0) break;
    }
    return bytes;
}

GzipWriter::GzipWriter(const std::string& path) : mFile(Open(path, "wb")) {}

void GzipWriter::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const auto part = bytes.substr(0, chunkSize);
        if (gzwrite(mFile.get(), part.data(), static_cast<unsigned>(part.size())) <= 0) {
            throw std::runtime_error("a gzip file can't be written");
        }
        bytes.remove_prefix(part.size());
    }
}

void GzipWriter::Close() {
    // Closing writes what is still buffered, so a full disk may show only here. Releasing first
    // keeps the deleter from closing twice, and a second call does nothing.
    if (mFile && gzclose(mFile.release()) != Z_OK) throw std::runtime_error("a gzip file can't be written");
}
