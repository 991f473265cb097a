/*
 * Opens a sound with libsndfile first and, when that throws, with `StreamSoundReader`; callers see
 * the same interface either way. Each attempt makes its own `InputFile` from the source, so the
 * second doesn't depend on how far the first has read. `SndfileReader` also throws for sounds
 * whose length it can't rely on, which hands them to the other reader.
 */
#include "media/SoundReader.h"

#include <sndfile.h>

#include <stdexcept>

#include "media/StreamSoundReader.h"

namespace {

// Whether an MP3's first frame, behind its tag, is one that tells how many follow.
bool StatesLength(InputFile& file) {
    // Put back at the end, because libsndfile reads on from this same file.
    const std::int64_t position = file.GetPosition();
    std::string bytes(64, '\0');
    file.Seek(0, SEEK_SET);
    file.Read(bytes.data(), std::ssize(bytes));
    if (bytes.starts_with("ID3")) {
        std::int64_t tagSize = 0;
        // The tag's size has seven bits in each byte: 0, 0, 2, 1 give 2 * 128 + 1 = 257. With the
        // ten bytes of the tag's header, the first frame is then at 267.
        for (const char byte : bytes.substr(6, 4)) tagSize = tagSize << 7 | (byte & 0x7f);
        file.Seek(10 + tagSize, SEEK_SET);
        file.Read(bytes.data(), std::ssize(bytes));
    }
    file.Seek(position, SEEK_SET);
    return bytes.find("Xing") != bytes.npos || bytes.find("Info") != bytes.npos;
}

class SndfileReader : public SoundReader {
public:
    explicit SndfileReader(InputFile file) : mFile(std::move(file)) {
        SF_VIRTUAL_IO input{
            [](void* file) -> sf_count_t { return static_cast<InputFile*>(file)->GetSize(); },
            [](sf_count_t offset, int origin, void* file) -> sf_count_t {
                return static_cast<InputFile*>(file)->Seek(offset, origin);
            },
            [](void* to, sf_count_t count, void* file) -> sf_count_t {
                return static_cast<InputFile*>(file)->Read(to, count);
            },
            [](const void*, sf_count_t, void*) -> sf_count_t { return 0; },
            [](void* file) -> sf_count_t { return static_cast<InputFile*>(file)->GetPosition(); },
        };
        SF_INFO info{};
        // libsndfile keeps the address of `mFile` for its callbacks, so the file has to stay where
        // it is while the sound is open.
        mSound.reset(sf_open_virtual(&input, SFM_READ, &info, &mFile));
        if (!mSound) throw std::runtime_error(sf_strerror(nullptr));
        if (info.frames == SF_COUNT_MAX) throw std::runtime_error("the end is missing");
        // libsndfile would guess the length from the first frame, and cut the sound there.
        if ((info.format & SF_FORMAT_TYPEMASK) == SF_FORMAT_MPEG && !StatesLength(mFile))
            throw std::runtime_error("no length");
        mFormat = {info.channels, info.samplerate, info.frames};
    }

    void Seek(std::int64_t frame) override { sf_seek(mSound.get(), frame, SEEK_SET); }
    int Read(float* samples, int frames) override {
        return static_cast<int>(sf_readf_float(mSound.get(), samples, frames));
    }

private:
    struct Closer {
        void operator()(SNDFILE* sound) const { sf_close(sound); }
    };

    // Declared before `mSound` and so destroyed after it: the callbacks have their file until the
    // sound is closed.
    InputFile mFile;
    std::unique_ptr<SNDFILE, Closer> mSound;
};

template <class Source>
std::unique_ptr<SoundReader> OpenAny(const Source& source) {
    std::unique_ptr<SoundReader> reader;
    try {
        reader = std::make_unique<SndfileReader>(InputFile(source));
    } catch (const std::runtime_error&) {
        reader = std::make_unique<StreamSoundReader>(InputFile(source));
    }
    const auto& [channels, rate, frames] = reader->GetFormat();
    // Applies to both readers. `StreamSoundReader` divides by the channels and the rate, so
    // neither may be 0.
    if (channels < 1 || channels > 16 || rate < 1 || rate > 384000) throw std::runtime_error("damaged sound");
    return reader;
}

}  // namespace

std::unique_ptr<SoundReader> SoundReader::Open(const std::string& path) { return OpenAny(path); }

std::unique_ptr<SoundReader> SoundReader::Open(std::shared_ptr<const std::string> file) {
    return OpenAny(file);
}
