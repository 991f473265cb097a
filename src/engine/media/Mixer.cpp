#include "media/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "base/Clock.h"
#include "base/Logging.h"

namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 1024;

SDL_AudioDeviceID device = 0;
std::mutex voicesMutex;
std::vector<std::shared_ptr<Voice>> voices;

double MeasureTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Fill(void*, Uint8* buffer, int size) {
    auto* output = reinterpret_cast<float*>(buffer);
    float* end = output + static_cast<std::size_t>(size) / sizeof(float);
    std::fill(output, end, 0.0f);
    const double now = MeasureTime();
    std::lock_guard lock(voicesMutex);
    std::erase_if(voices, [&](const auto& voice) {
        return !voice->Mix(output, static_cast<int>(end - output) / 2, deviceRate, now);
    });
    std::transform(output, end, output, [](float sample) { return std::clamp(sample, -1.0f, 1.0f); });
}

}  // namespace

void Mixer::OpenDevice() {
    if (device) return;
    SDL_AudioSpec wanted{};
    wanted.freq = deviceRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = deviceFrames;
    wanted.callback = Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        LogInfo(std::string("No sound device: ") + SDL_GetError());
}

void Mixer::CloseDevice() {
    if (device) SDL_CloseAudioDevice(device);
    device = 0;
    voices.clear();
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::HasDevice() { return device != 0; }
double Mixer::GetTime() { return device ? MeasureTime() : Clock::GetTime(); }

void Mixer::Add(const std::shared_ptr<Voice>& voice) {
    if (!device) return;
    std::lock_guard lock(voicesMutex);
    if (std::find(voices.begin(), voices.end(), voice) == voices.end()) voices.push_back(voice);
}
