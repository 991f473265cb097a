#pragma once

#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>

// A file on disk or in memory, read the same way.
class InputFile {
public:
    explicit InputFile(const std::string& path);  // throws when there is none
    explicit InputFile(std::shared_ptr<const std::string> bytes);

    std::int64_t GetSize() const { return mSize; }
    std::int64_t GetPosition() const;
    std::int64_t Seek(std::int64_t offset, int origin);  // as `fseek`; the new position, or -1
    std::int64_t Read(void* to, std::int64_t count);

private:
    struct Closer {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    std::shared_ptr<const std::string> mBytes;
    std::unique_ptr<std::FILE, Closer> mFile;
    std::int64_t mPosition = 0;  // in `mBytes`
    std::int64_t mSize = 0;
};
