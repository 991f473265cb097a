/*
 * Loads sounds, keeps them in one of several forms and hands out readers for them. `Read` measures
 * a file, then tries to hold its decoded samples, then its compressed bytes, and falls back to its
 * path; `Stream` goes straight to the path. `Open` returns a reader for whichever form is there,
 * and `GetSamples` and through it `ToWav` draw on that. The frame count in `mFormat` is the length
 * that counts. It can exceed the data behind it, in which case `GetSamples` fills the difference
 * with silence.
 */
#include "media/AudioClip.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/MediaMemory.h"
#include "media/InputFile.h"

namespace {

// With more samples than five seconds in stereo, a sound is decoded while it plays.
constexpr std::int64_t mostDecoded = 5 * 48'000 * 2;
// A sound that doesn't state its length ends here at the latest: after twelve minutes in stereo.
constexpr std::int64_t mostCounted = 64'000'000;
// A larger file is read from the disk while it plays.
constexpr std::int64_t largestKeptFile = 16 << 20;
constexpr int blockFrames = 4096;

// Shares the decoded samples, so they outlive the clip if need be, while each reader has a
// position of its own.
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
        // A count below the one asked for marks the end: with 100 frames left, a request for 4096
        // gives 100, and the next one 0.
        const auto count = std::min<std::int64_t>(frames, GetFrameCount() - mPosition);
        std::copy_n(mSamples->data() + mPosition * mFormat.channels, count * mFormat.channels, samples);
        mPosition += count;
        return static_cast<int>(count);
    }

private:
    // Counted from the samples, not taken from `mFormat.frames`, which `WithSilence` raises
    // without adding samples. Reading by that number would run past the buffer.
    std::int64_t GetFrameCount() const {
        return static_cast<std::int64_t>(mSamples->size()) / mFormat.channels;
    }

    std::shared_ptr<const std::vector<float>> mSamples;
    std::int64_t mPosition = 0;
};

// A block more than `frames` at most.
std::vector<float> ReadUpTo(SoundReader& reader, std::int64_t frames) {
    const int channels = reader.GetFormat().channels;
    std::vector<float> samples;
    // Stops after a short block, which means the sound is over, or once it holds more than
    // `frames`. The surplus tells `KeepSamples` that the sound is too long: for a limit of 240,000
    // frames, 59 blocks give 241,664.
    for (int read = blockFrames; read == blockFrames && std::ssize(samples) / channels <= frames;) {
        const std::size_t end = samples.size();
        samples.resize(end + static_cast<std::size_t>(blockFrames) * channels);
        read = reader.Read(samples.data() + end, blockFrames);
        samples.resize(end + static_cast<std::size_t>(read) * channels);
    }
    samples.shrink_to_fit();
    return samples;
}

// Goes on from where the reader stands and overwrites the same block each time, so a long sound is
// counted without being held.
std::int64_t CountRemainingFrames(SoundReader& reader) {
    const int channels = reader.GetFormat().channels;
    std::vector<float> block(static_cast<std::size_t>(blockFrames) * channels);
    std::int64_t frames = 0;
    for (int read = blockFrames; read == blockFrames && frames * channels < mostCounted; frames += read) {
        read = reader.Read(block.data(), blockFrames);
    }
    return frames;
}

}  // namespace

AudioClip::AudioClip(int channels, int rate, std::vector<float> samples)
    : mFormat{channels, rate, 0}, mSamples(std::make_shared<std::vector<float>>(std::move(samples))) {
    if (channels < 1 || rate < 1) throw std::invalid_argument("a sound without channels or rate");
    // Divides only after the check above has ruled out zero channels. An incomplete last frame
    // isn't counted: five samples in stereo make two frames.
    mFormat.frames = static_cast<std::int64_t>(mSamples->size()) / channels;
}

float AudioClip::GetLength() const {
    return static_cast<float>(static_cast<double>(mFormat.frames) / mFormat.rate);
}

std::unique_ptr<SoundReader> AudioClip::Open() const {
    // Samples come first because `SetSamples` may have added them to a clip that also has a file
    // or path; only they contain the change.
    if (mSamples) return std::make_unique<SampleReader>(mFormat, mSamples);
    return mFile ? SoundReader::Open(mFile) : SoundReader::Open(mPath);
}

std::vector<float> AudioClip::GetSamples() const {
    std::vector<float> samples = mSamples ? *mSamples : ReadUpTo(*Open(), mFormat.frames);
    // Adds zeros for the silence of `WithSilence`, or cuts a sound that runs longer than the clip,
    // as one from `Stream` may.
    samples.resize(static_cast<std::size_t>(mFormat.frames) * mFormat.channels);
    return samples;
}

void AudioClip::SetSamples(std::int64_t frame, std::span<const float> samples) {
    if (frame < 0 || frame >= mFormat.frames) return;
    // A compressed clip is decoded as a whole on its first change and stays decoded from then on.
    if (!mSamples) mSamples = std::make_shared<std::vector<float>>(GetSamples());
    const std::size_t start = static_cast<std::size_t>(frame) * mFormat.channels;
    std::copy_n(samples.begin(), std::min(samples.size(), mSamples->size() - start),
                mSamples->begin() + start);
}

std::shared_ptr<AudioClip> AudioClip::WithSilence(float seconds) const {
    // The copy points to the same samples, file or path; only its frame count differs. Half a
    // second at 48,000 Hz adds 24,000 frames, a negative time none.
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
        if (!Files::Exists(path)) throw std::runtime_error("no such file");
        const auto reader = SoundReader::Open(path);
        reader->MeasureLength();
        // `make_shared` can't reach the private constructor.
        std::shared_ptr<AudioClip> clip(new AudioClip);
        clip->mFormat = reader->GetFormat();
        clip->name = path;
        // The order matters: `KeepFile` runs only when the samples aren't kept, and the path is
        // set only when neither is.
        if (!clip->KeepSamples(*reader) && !clip->KeepFile(path)) clip->mPath = path;
        return clip;
    } catch (const std::exception& error) {
        LogError("Sound " + path + ": " + error.what());
        return nullptr;
    }
}

// Also finds the true length of a sound that states none, or too short a one.
bool AudioClip::KeepSamples(SoundReader& reader) {
    // The limit is in samples, so more channels mean fewer frames: 240,000 in stereo, 80,000 with
    // six channels.
    const std::int64_t mostFrames = mostDecoded / mFormat.channels;
    if (mFormat.frames > mostFrames) return false;
    auto samples = std::make_shared<std::vector<float>>(ReadUpTo(reader, mostFrames));
    // What was decoded replaces the stated length. This holds even if no memory is granted below,
    // so a clip kept as a file has the counted length too.
    mFormat.frames = std::ssize(*samples) / mFormat.channels;
    if (mFormat.frames > mostFrames) {
        mFormat.frames += CountRemainingFrames(reader);
        return false;
    }
    const auto claim = MediaMemory::Take(samples->size() * sizeof(float));
    if (claim) mSamples = MediaMemory::Attach(std::move(samples), claim);
    return claim != nullptr;
}

bool AudioClip::KeepFile(const std::string& path) {
    // Throws when the file can't be opened, which `Read` turns into a log line and null. A file
    // that is too large, gets no memory or can't be read gives false instead.
    const std::int64_t size = InputFile(path).GetSize();
    const auto claim = size <= largestKeptFile ? MediaMemory::Take(static_cast<std::size_t>(size)) : nullptr;
    auto content = claim ? Files::Read(path) : std::nullopt;
    if (content) mFile = MediaMemory::Attach(std::make_shared<const std::string>(std::move(*content)), claim);
    return mFile != nullptr;
}

std::shared_ptr<AudioClip> AudioClip::Stream(const std::string& path, double length) {
    std::shared_ptr<AudioClip> clip(new AudioClip);
    try {
        clip->mFormat = SoundReader::Open(path)->GetFormat();
    } catch (const std::runtime_error&) {
        return nullptr;
    }
    // The given length replaces the sound's own: 2.5 seconds at 44,100 Hz are 110,250 frames.
    clip->mFormat.frames = std::llround(length * clip->mFormat.rate);
    clip->mPath = clip->name = path;
    return clip;
}

std::shared_ptr<AudioClip> AudioClip::Find(std::string_view path) {
    // Weak pointers let a clip go once nobody uses it; its entry stays and is replaced by the next
    // load. A failed load isn't remembered, so the next call tries again.
    static std::map<std::string, std::weak_ptr<AudioClip>, std::less<>> clips;
    const auto known = clips.find(path);
    if (known != clips.end()) {
        if (auto clip = known->second.lock()) return clip;
    }
    auto clip = Read(Folders::FindAsset(path));
    if (clip) {
        // Replaces the file path that `Read` has set, as the asset path is also the key.
        clip->name = path;
        clips.insert_or_assign(clip->name, clip);
    }
    return clip;
}

std::vector<std::uint8_t> AudioClip::ToWav() const {
    const std::vector<float> samples = GetSamples();
    std::vector<std::uint8_t> wav;
    wav.reserve(44 + samples.size() * 2);
    // Lowest byte first, as WAV requires: 0x1234 in two bytes becomes 34 12.
    const auto add = [&](std::uint32_t number, int bytes) {
        for (int i = 0; i < bytes; ++i) wav.push_back(static_cast<std::uint8_t>(number >> (8 * i)));
    };
    const auto addText = [&](std::string_view text) { wav.insert(wav.end(), text.begin(), text.end()); };

    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    const auto frameSize = static_cast<std::uint32_t>(mFormat.channels) * 2;
    const auto rate = static_cast<std::uint32_t>(mFormat.rate);
    addText("RIFF");
    // The size of all that follows this number: the 44 bytes of header less the first 8, and the
    // samples.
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
        // Clamped before the cast, since a louder sample wouldn't fit 16 bits. -1 becomes -32767,
        // written as 01 80.
        add(static_cast<std::uint32_t>(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767)),
            2);
    }
    return wav;
}

Value ValueForm<std::shared_ptr<AudioClip>>::ToValue(const std::shared_ptr<AudioClip>& clip) { return clip; }

// An empty text or nothing clears the clip. On false, `clip` is left as it was.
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
