#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/FieldType.h"
#include "base/Ref.h"
#include "media/SoundReader.h"

// A sound, shared by all who play it.
class AudioClip {
public:
    AudioClip(int channels, int rate, std::vector<float> samples);  // interleaved, -1 to 1

    int GetChannels() const { return mFormat.channels; }
    int GetRate() const { return mFormat.rate; }
    std::int64_t GetFrameCount() const { return mFormat.frames; }  // samples of one channel
    float GetLength() const;                                       // seconds
    // Long sounds stay compressed in memory and are decoded anew by each call.
    std::vector<float> GetSamples() const;
    // From that frame on, as far as the clip goes. Not while it plays.
    void SetSamples(std::int64_t frame, std::span<const float> samples);
    // The same sound followed by silence. Takes no memory for it.
    std::shared_ptr<AudioClip> WithSilence(float seconds) const;

    // Decoded off the main loop and answered once on it at the start of a later frame; nothing, and a log
    // line with the path, when it can't be read. OGG, MP3, WAV and the sound of videos.
    static void Load(const Subscriber& owner, std::string path,
                     std::function<void(std::shared_ptr<AudioClip>)> answer);
    static std::shared_ptr<AudioClip> Read(const std::string& path);
    // The sound of a video, fitted to its length and read from the disk while it plays; none if it has no
    // sound.
    static std::shared_ptr<AudioClip> Stream(const std::string& path, double length);
    // An asset by its path below assets/, "sounds/tap.ogg"; loaded once and kept while used.
    static std::shared_ptr<AudioClip> Find(std::string_view path);

    std::vector<std::uint8_t> ToWav() const;  // 16-bit
    std::unique_ptr<SoundReader> Open() const;

    std::string name;  // path of the file or asset, if it has one

private:
    AudioClip() = default;

    // False when the sound is too large for that, or `MediaMemory` has run short.
    bool KeepSamples(SoundReader& reader);
    bool KeepFile(const std::string& path);

    SoundFormat mFormat;
    // One of these holds the sound.
    std::shared_ptr<std::vector<float>> mSamples;
    std::shared_ptr<const std::string> mFile;
    std::string mPath;
};

template <>
struct ValueForm<std::shared_ptr<AudioClip>> {
    static constexpr const char* name = "sound";
    static Value ToValue(const std::shared_ptr<AudioClip>& clip);
    static bool FromValue(const Value& value, std::shared_ptr<AudioClip>& clip);
};
