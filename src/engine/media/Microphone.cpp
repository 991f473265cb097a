#include "media/Microphone.h"

#include <SDL.h>

#include "base/Clock.h"
#include "base/Logging.h"
#include "media/Voice.h"
#include "scene/FrameLoop.h"

namespace {

// Where the samples of a recording come from.
class Input {
public:
    virtual ~Input() = default;
    virtual std::vector<float> Take() = 0;  // what was heard since the last call
    virtual bool IsLost() const { return false; }
};

class SystemInput : public Input {
public:
    SystemInput(const std::string& name, int rate) {
        SDL_AudioSpec wanted{};
        wanted.freq = rate;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 1;
        wanted.samples = 512;
        mDevice = SDL_OpenAudioDevice(name.empty() ? nullptr : name.c_str(), 1, &wanted, nullptr, 0);
        if (!mDevice) throw std::runtime_error(SDL_GetError());
        SDL_PauseAudioDevice(mDevice, 0);
    }
    ~SystemInput() override { SDL_CloseAudioDevice(mDevice); }

    std::vector<float> Take() override {
        std::vector<float> samples(SDL_GetQueuedAudioSize(mDevice) / sizeof(float));
        const auto size = static_cast<Uint32>(samples.size() * sizeof(float));
        samples.resize(SDL_DequeueAudio(mDevice, samples.data(), size) / sizeof(float));
        return samples;
    }
    bool IsLost() const override { return SDL_GetAudioDeviceStatus(mDevice) == SDL_AUDIO_STOPPED; }

private:
    SDL_AudioDeviceID mDevice = 0;
};

class SoundInput : public Input {
public:
    SoundInput(std::shared_ptr<AudioClip> sound, int rate) : mRate(rate) {
        mVoice.SetClip(std::move(sound));
        mVoice.WithPlayhead([](Playhead& playhead) { playhead.Play(0); });
    }

    std::vector<float> Take() override {
        const double start = mTime;
        mTime += Clock::GetDelta();
        const auto count =
            static_cast<std::size_t>(std::llround(mTime * mRate) - std::llround(start * mRate));
        std::vector<float> both(count * 2);
        mVoice.Mix(both.data(), static_cast<int>(count), mRate, start);
        std::vector<float> samples(count);
        for (std::size_t i = 0; i < count; ++i) samples[i] = (both[2 * i] + both[2 * i + 1]) / 2;
        return samples;
    }

private:
    Voice mVoice;
    int mRate;
    double mTime = 0;
};

struct Recording {
    std::unique_ptr<Input> input;
    std::shared_ptr<AudioClip> clip;
    bool isLooping = false;
    std::int64_t position = 0;
};

std::optional<Recording> recording;
auto permission = Microphone::Permission::Granted;
bool hasSystemDevices = true;
std::shared_ptr<AudioClip> heard;
std::vector<std::string> hearingDevices{"Microphone"};

void Record() {
    if (!recording) return;
    if (recording->input->IsLost()) {
        LogWarning("The microphone is lost");
        return Microphone::Stop();
    }
    std::vector<float> samples = recording->input->Take();
    const std::int64_t length = recording->clip->GetFrameCount();
    for (std::size_t used = 0; used < samples.size();) {
        const auto part = std::min<std::size_t>(samples.size() - used, length - recording->position);
        recording->clip->SetSamples(recording->position, {samples.data() + used, part});
        used += part;
        recording->position += static_cast<std::int64_t>(part);
        if (recording->position < length) continue;
        if (!recording->isLooping) return Microphone::Stop();
        recording->position = 0;
    }
}

std::string FindDefaultDevice() {
    char* name = nullptr;
    SDL_AudioSpec spec;
    SDL_GetDefaultAudioInfo(&name, &spec, 1);  // which not every sound system tells
    const std::string found = name ? name : "";
    SDL_free(name);
    return found;
}

const FrameLoop::Registration recorder(FrameStep::Recording, Record);

}  // namespace

bool Microphone::IsPermitted() { return permission == Permission::Granted; }

void Microphone::AskPermission(const std::function<void(bool)>& answer) {
    if (permission == Permission::WillGrant) permission = Permission::Granted;
    answer(IsPermitted());
}

void Microphone::SetPermission(Permission newPermission) { permission = newPermission; }

bool Microphone::HasDevice() {
    if (!hasSystemDevices) return heard && !hearingDevices.empty();
    return SDL_WasInit(SDL_INIT_AUDIO) && SDL_GetNumAudioDevices(1) > 0;
}

std::vector<std::string> Microphone::GetDevices() {
    if (!HasDevice()) return {};
    if (!hasSystemDevices) return hearingDevices;
    std::vector<std::string> names;
    for (int i = 0; i < SDL_GetNumAudioDevices(1); ++i) {
        if (const char* name = SDL_GetAudioDeviceName(i, 1)) names.emplace_back(name);
    }
    std::ranges::stable_partition(names, [first = FindDefaultDevice()](auto& name) { return name == first; });
    return names;
}

std::shared_ptr<AudioClip> Microphone::Start(const std::string& device, float seconds, int rate,
                                             bool isLooping) {
    Stop();
    const auto frames = static_cast<std::size_t>(std::max(0.0f, seconds) * static_cast<float>(rate));
    if (frames == 0 || !HasDevice()) return nullptr;
    std::unique_ptr<Input> input;
    try {
        if (hasSystemDevices)
            input = std::make_unique<SystemInput>(device, rate);
        else
            input = std::make_unique<SoundInput>(heard, rate);
    } catch (const std::exception& error) {
        LogError("Microphone " + device + ": " + error.what());
        return nullptr;
    }
    auto clip = std::make_shared<AudioClip>(1, rate, std::vector<float>(frames));
    recording = Recording{std::move(input), clip, isLooping};
    return clip;
}

void Microphone::Stop() { recording.reset(); }
bool Microphone::IsRecording() { return recording.has_value(); }
std::int64_t Microphone::GetPosition() { return recording ? recording->position : 0; }

void Microphone::SetHeard(std::shared_ptr<AudioClip> sound) {
    Stop();
    hasSystemDevices = false;
    heard = std::move(sound);
}

void Microphone::SetDeviceNames(std::vector<std::string> names) { hearingDevices = std::move(names); }

void Microphone::UseSystemDevices() {
    Stop();
    hasSystemDevices = true;
}
