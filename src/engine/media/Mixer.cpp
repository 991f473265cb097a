#include "media/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <utility>
#include <vector>

#include "base/Clock.h"
#include "base/Logging.h"

namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 1024;
constexpr double silenceBeforeSleep = 10;
constexpr double secondsBetweenTries = 5;

SDL_AudioDeviceID device = 0;
bool hasSoundDevice = false;  // also while it sleeps
double lastTried = 0;
std::atomic<double> lastNeeded = 0;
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
    if (!voices.empty()) lastNeeded = now;
    std::erase_if(voices, [&](const auto& voice) {
        return !voice->Mix(output, static_cast<int>(end - output) / 2, deviceRate, now);
    });
    std::transform(output, end, output, [](float sample) { return std::clamp(sample, -1.0f, 1.0f); });
}

void OpenOutput() {
    lastTried = MeasureTime();
    SDL_AudioSpec wanted{};
    wanted.freq = deviceRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = deviceFrames;
    wanted.callback = Fill;
    if (SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        LogInfo(std::string("No sound device: ") + SDL_GetError());
}

}  // namespace

void Mixer::OpenDevice() {
    if (hasSoundDevice) return;
    OpenOutput();
    hasSoundDevice = device != 0;
    lastNeeded = MeasureTime();
}

void Mixer::CloseDevice() {
    if (device) SDL_CloseAudioDevice(device);
    device = 0;
    hasSoundDevice = false;
    voices.clear();
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::HasDevice() { return hasSoundDevice; }

void Mixer::SleepAfterSilence() {
    if (!hasSoundDevice || IsSounding() || MeasureTime() < lastNeeded + silenceBeforeSleep) return;
    if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
}

void Mixer::Wake() {
    const double now = MeasureTime();
    // It may have been unplugged in its sleep, and come back later.
    if (hasSoundDevice && !device && now > lastTried + secondsBetweenTries) OpenOutput();
    lastNeeded = now;
}

bool Mixer::IsSounding() {
    std::lock_guard lock(voicesMutex);
    return !voices.empty();
}

double Mixer::GetTime() { return hasSoundDevice ? MeasureTime() : Clock::GetTime(); }

void Mixer::Add(const std::shared_ptr<Voice>& voice) {
    if (!device) return;
    std::lock_guard lock(voicesMutex);
    if (std::find(voices.begin(), voices.end(), voice) == voices.end()) voices.push_back(voice);
}
