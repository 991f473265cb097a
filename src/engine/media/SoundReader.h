#pragma once

#include <cstdint>
#include <memory>
#include <string>

struct SoundFormat {
    int channels = 1;
    int rate = 44100;
    std::int64_t frames = 0;  // samples of one channel
};

// Decodes a sound piece by piece, from any place.
class SoundReader {
public:
    // Both throw when the file is not a sound.
    static std::unique_ptr<SoundReader> Open(const std::string& path);
    static std::unique_ptr<SoundReader> Open(std::shared_ptr<const std::string> file);

    virtual ~SoundReader() = default;

    const SoundFormat& GetFormat() const { return mFormat; }
    // Makes a length that was only estimated exact. May read the whole file.
    virtual void MeasureLength() {}
    virtual void Seek(std::int64_t frame) = 0;
    // Interleaved samples from -1 to 1; fewer frames than asked for only at the end.
    virtual int Read(float* samples, int frames) = 0;

protected:
    SoundFormat mFormat;
};
