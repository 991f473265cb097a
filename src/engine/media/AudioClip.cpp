#include "media/AudioClip.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"

namespace {

// Above this length a sound is decoded while it plays.
constexpr float longestDecoded = 5;

class SampleReader : public SoundReader {
public:
    SampleReader(const SoundFormat& format, std::shared_ptr<const std::vector<float>> samples)
        : mSamples(std::move(samples)) {
        mFormat = format;
    }

    void Seek(std::int64_t frame) override {
        mPosition = std::clamp<std::int64_t>(frame, 0, GetFrameCount());
    }

    int Read(float* samples, int frames) override {
        const auto count = std::min<std::int64_t>(frames, GetFrameCount() - mPosition);
        std::copy_n(mSamples->data() + mPosition * mFormat.channels, count * mFormat.channels, samples);
        mPosition += count;
        return static_cast<int>(count);
    }

private:
    std::int64_t GetFrameCount() const {
        return static_cast<std::int64_t>(mSamples->size()) / mFormat.channels;
    }

    std::shared_ptr<const std::vector<float>> mSamples;
    std::int64_t mPosition = 0;
};

std::vector<float> ReadAll(SoundReader& reader) {
    constexpr int block = 4096;
    const int channels = reader.GetFormat().channels;
    std::vector<float> samples;
    samples.reserve(static_cast<std::size_t>(reader.GetFormat().frames) * channels);
    for (int read = block; read == block;) {
        const std::size_t end = samples.size();
        samples.resize(end + static_cast<std::size_t>(block) * channels);
        read = reader.Read(samples.data() + end, block);
        samples.resize(end + static_cast<std::size_t>(read) * channels);
    }
    return samples;
}

}  // namespace

AudioClip::AudioClip(int channels, int rate, std::vector<float> samples)
    : mFormat{channels, rate, 0}, mSamples(std::make_shared<std::vector<float>>(std::move(samples))) {
    if (channels < 1 || rate < 1) throw std::invalid_argument("a sound without channels or rate");
    mFormat.frames = static_cast<std::int64_t>(mSamples->size()) / channels;
}

float AudioClip::GetLength() const {
    return static_cast<float>(static_cast<double>(mFormat.frames) / mFormat.rate);
}

std::unique_ptr<SoundReader> AudioClip::Open() const {
    if (mSamples) return std::make_unique<SampleReader>(mFormat, mSamples);
    return mFile ? SoundReader::Open(mFile) : SoundReader::Open(mPath);
}

std::vector<float> AudioClip::GetSamples() const {
    std::vector<float> samples = mSamples ? *mSamples : ReadAll(*Open());
    samples.resize(static_cast<std::size_t>(mFormat.frames) * mFormat.channels);
    return samples;
}

void AudioClip::SetSamples(std::int64_t frame, std::span<const float> samples) {
    if (frame < 0 || frame >= mFormat.frames) return;
    if (!mSamples) mSamples = std::make_shared<std::vector<float>>(GetSamples());
    const std::size_t start = static_cast<std::size_t>(frame) * mFormat.channels;
    std::copy_n(samples.begin(), std::min(samples.size(), mSamples->size() - start),
                mSamples->begin() + start);
}

std::shared_ptr<AudioClip> AudioClip::WithSilence(float seconds) const {
    auto clip = std::make_shared<AudioClip>(*this);
    clip->mFormat.frames +=
        static_cast<std::int64_t>(std::max(seconds, 0.0f) * static_cast<float>(mFormat.rate));
    return clip;
}

void AudioClip::Load(const Subscriber& owner, std::string path,
                     std::function<void(std::shared_ptr<AudioClip>)> answer) {
    Background::Run<std::shared_ptr<AudioClip>>(
        owner, [path = std::move(path)] { return Read(path); },
        [answer = std::move(answer)](auto clip) { answer(clip.value_or(nullptr)); });
}

std::shared_ptr<AudioClip> AudioClip::Read(const std::string& path) {
    try {
        auto content = Files::Read(path);
        if (!content) throw std::runtime_error("no such file");
        auto file = std::make_shared<const std::string>(std::move(*content));
        auto reader = SoundReader::Open(file);
        const SoundFormat format = reader->GetFormat();

        std::shared_ptr<AudioClip> clip;
        if (format.frames > static_cast<std::int64_t>(longestDecoded * static_cast<float>(format.rate))) {
            clip.reset(new AudioClip);
            clip->mFormat = format;
            clip->mFile = std::move(file);
        } else {
            clip = std::make_shared<AudioClip>(format.channels, format.rate, ReadAll(*reader));
        }
        clip->name = path;
        return clip;
    } catch (const std::exception& error) {
        LogError("Sound " + path + ": " + error.what());
        return nullptr;
    }
}

std::shared_ptr<AudioClip> AudioClip::Stream(const std::string& path, double length) {
    std::shared_ptr<AudioClip> clip(new AudioClip);
    try {
        clip->mFormat = SoundReader::Open(path)->GetFormat();
    } catch (const std::runtime_error&) {
        return nullptr;
    }
    clip->mFormat.frames = std::llround(length * clip->mFormat.rate);
    clip->mPath = clip->name = path;
    return clip;
}

std::shared_ptr<AudioClip> AudioClip::Find(std::string_view path) {
    static std::map<std::string, std::weak_ptr<AudioClip>, std::less<>> clips;
    const auto known = clips.find(path);
    if (known != clips.end()) {
        if (auto clip = known->second.lock()) return clip;
    }
    auto clip = Read(Folders::FindAsset(path));
    if (clip) {
        clip->name = path;
        clips.insert_or_assign(clip->name, clip);
    }
    return clip;
}

std::vector<std::uint8_t> AudioClip::ToWav() const {
    const std::vector<float> samples = GetSamples();
    std::vector<std::uint8_t> wav;
    wav.reserve(44 + samples.size() * 2);
    const auto add = [&](std::uint32_t number, int bytes) {
        for (int i = 0; i < bytes; ++i) wav.push_back(static_cast<std::uint8_t>(number >> (8 * i)));
    };
    const auto addText = [&](std::string_view text) { wav.insert(wav.end(), text.begin(), text.end()); };

    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    const auto frameSize = static_cast<std::uint32_t>(mFormat.channels) * 2;
    const auto rate = static_cast<std::uint32_t>(mFormat.rate);
    addText("RIFF");
    add(36 + size, 4);
    addText("WAVEfmt ");
    add(16, 4);
    add(1, 2);  // plain samples
    add(static_cast<std::uint32_t>(mFormat.channels), 2);
    add(rate, 4);
    add(rate * frameSize, 4);
    add(frameSize, 2);
    add(16, 2);
    addText("data");
    add(size, 4);
    for (float sample : samples) {
        add(static_cast<std::uint32_t>(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767)),
            2);
    }
    return wav;
}

Value ValueForm<std::shared_ptr<AudioClip>>::ToValue(const std::shared_ptr<AudioClip>& clip) { return clip; }

bool ValueForm<std::shared_ptr<AudioClip>>::FromValue(const Value& value, std::shared_ptr<AudioClip>& clip) {
    if (value.IsText()) {
        const std::string path = *value.ToText();
        auto found = path.empty() ? nullptr : AudioClip::Find(path);
        if (!found && !path.empty()) return false;
        clip = std::move(found);
        return true;
    }
    auto shared = value.ToShared<AudioClip>();
    if (!shared && !value.IsNothing()) return false;
    clip = std::move(shared);
    return true;
}
