#include "media/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <utility>
#include <vector>

#include "base/Clock.h"
#include "base/Logging.h"
#include "media/Microphone.h"
#include "scene/FrameLoop.h"

namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 1024;
constexpr double secondsBetweenTries = 1;
constexpr const char* soundServer = "pulseaudio";  // PipeWire speaks its language

bool isWanted = false;
SDL_AudioDeviceID device = 0;
std::string driver;  // the one that had a device
double lastTry = 0;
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

void OpenOutput() {
    lastTry = MeasureTime();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec wanted{};
    wanted.freq = deviceRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = deviceFrames;
    wanted.callback = Fill;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) return;
    driver = SDL_GetCurrentAudioDriver();
    SDL_PauseAudioDevice(device, 0);
}

void CloseOutput() {
    if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Without a device, `Fill` isn't called, which otherwise does this.
void ForgetEnded() {
    const auto isPlaying = [now = MeasureTime()](const Playhead& playhead) {
        return playhead.IsPlaying(now);
    };
    std::lock_guard lock(voicesMutex);
    std::erase_if(voices, [&](const auto& voice) { return !voice->WithPlayhead(isPlaying); });
}

// A sound server may start after the program, or be restarted. SDL's driver then has to connect anew, and no
// other driver may take its place: it would lock the new server out of the sound card.
void KeepOutputOpen() {
    const bool isOpen = device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED;
    if (!isWanted || isOpen || Microphone::IsRecording()) return;  // a recording would end with SDL's driver
    if (device) {
        LogInfo("The sound device is lost");
        CloseOutput();
    }
    ForgetEnded();
    if (MeasureTime() < lastTry + secondsBetweenTries) return;
    CloseOutput();
    SDL_SetHint(SDL_HINT_AUDIODRIVER, driver.empty() ? soundServer : driver.c_str());
    OpenOutput();
    if (device) LogInfo("There is a sound device now");
}

const FrameLoop::Registration keepingOpen(FrameStep::SoundDevice, KeepOutputOpen);

}  // namespace

void Mixer::OpenDevice() {
    if (std::exchange(isWanted, true)) return;
    OpenOutput();
    if (!device) LogInfo(std::string("No sound device: ") + SDL_GetError());
}

void Mixer::CloseDevice() {
    isWanted = false;
    CloseOutput();
    driver.clear();
    SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    voices.clear();
}

bool Mixer::RunsWithFrames() { return !isWanted; }
double Mixer::GetTime() { return isWanted ? MeasureTime() : Clock::GetTime(); }

void Mixer::Add(const std::shared_ptr<Voice>& voice) {
    if (!isWanted) return;
    std::lock_guard lock(voicesMutex);
    if (std::find(voices.begin(), voices.end(), voice) == voices.end()) voices.push_back(voice);
}
