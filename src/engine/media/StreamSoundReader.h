#pragma once

#include "media/MediaStream.h"
#include "media/SoundReader.h"

// The sound of videos, and of files that libsndfile can't read.
class StreamSoundReader : public SoundReader {
public:
    explicit StreamSoundReader(InputFile file);

    void MeasureLength() override;
    void Seek(std::int64_t frame) override;
    int Read(float* samples, int frames) override;

private:
    bool Decode();  // the next samples into `mDecoded`; false at the end

    MediaStream mStream;
    std::vector<float> mDecoded;
    std::size_t mUsed = 0;  // of `mDecoded`
};
