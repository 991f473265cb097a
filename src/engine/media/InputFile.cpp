/*
 * Reads from a disk file or from bytes in memory; whether `mFile` is set decides which, and
 * `mPosition` counts only for the bytes.
 */
#include "media/InputFile.h"

#include <sys/stat.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

InputFile::InputFile(const std::string& path) : mFile(std::fopen(path.c_str(), "rb")) {
    struct stat facts {};
    // `fopen` can also open a directory for reading, so the kind of file is checked.
    if (!mFile || fstat(fileno(mFile.get()), &facts) != 0 || !S_ISREG(facts.st_mode)) {
        throw std::runtime_error("no such file");
    }
    mSize = facts.st_size;
}

InputFile::InputFile(std::shared_ptr<const std::string> bytes)
    : mBytes(std::move(bytes)), mSize(static_cast<std::int64_t>(mBytes->size())) {}

std::int64_t InputFile::GetPosition() const { return mFile ? std::ftell(mFile.get()) : mPosition; }

std::int64_t InputFile::Seek(std::int64_t offset, int origin) {
    if (mFile) return std::fseek(mFile.get(), offset, origin) == 0 ? GetPosition() : -1;
    const std::int64_t start = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? mPosition : mSize;
    // Compared without adding, so a huge offset can't overflow. At position 40 of 100, offsets
    // from -40 to 60 pass; at the very end `Read` gives 0.
    if (offset < -start || offset > mSize - start) return -1;
    return mPosition = start + offset;
}

std::int64_t InputFile::Read(void* to, std::int64_t count) {
    if (mFile) return static_cast<std::int64_t>(std::fread(to, 1, count, mFile.get()));
    count = std::min(count, mSize - mPosition);
    if (count <= 0) return 0;
    std::memcpy(to, mBytes->data() + mPosition, count);
    mPosition += count;
    return count;
}
