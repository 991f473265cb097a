#pragma once

#include <memory>
#include <string>
#include <string_view>

struct gzFile_s;

struct GzipCloser {
    void operator()(gzFile_s* file) const;
};
using GzipFile = std::unique_ptr<gzFile_s, GzipCloser>;

// Streams of one gzip file. What fails throws a `std::runtime_error`; damaged content, a `FormatError`.
class GzipReader {
public:
    explicit GzipReader(const std::string& path);

    // Up to `size` bytes; fewer only at the end of the stream.
    std::string Read(std::size_t size);

private:
    GzipFile mFile;
};

class GzipWriter {
public:
    explicit GzipWriter(const std::string& path);

    void Write(std::string_view bytes);
    void Close();  // the file is complete only then

private:
    GzipFile mFile;
};
