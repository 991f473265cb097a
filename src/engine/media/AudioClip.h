#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/FieldType.h"
#include "base/Ref.h"

// A sound's samples, shared by all who play it.
class AudioClip {
public:
    AudioClip(int channels, int rate, std::vector<float> samples);

    int GetChannels() const { return mChannels; }
    int GetRate() const { return mRate; }
    float GetLength() const;  // seconds
    const std::vector<float>& GetSamples() const { return mSamples; }  // interleaved, -1 to 1

    // Decoded off the main loop and answered once on it at the start of a later frame; nothing, and a log line with
    // the path, when it can't be read. OGG, MP3 and WAV.
    static void Load(const Subscriber& owner, std::string path,
                     std::function<void(std::shared_ptr<AudioClip>)> answer);
    static std::shared_ptr<AudioClip> Read(const std::string& path);
    // An asset by its path below assets/, "sounds/tap.ogg"; loaded once and kept while used.
    static std::shared_ptr<AudioClip> Find(std::string_view path);

    std::vector<std::uint8_t> ToWav() const;  // 16-bit

private:
    int mChannels = 1;
    int mRate = 44100;
    std::vector<float> mSamples;
};

template <>
struct ValueForm<std::shared_ptr<AudioClip>> {
    static constexpr const char* name = "sound";
    static Value ToValue(const std::shared_ptr<AudioClip>& clip);
    static bool FromValue(const Value& value, std::shared_ptr<AudioClip>& clip);
};
