#include "media/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <utility>
#include <vector>

#include "base/Clock.h"
#include "base/Logging.h"
#include "media/Microphone.h"
#include "media/SoundThread.h"
#include "scene/FrameLoop.h"

namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 1024;
constexpr double secondsBetweenLooks = 1;
constexpr double longestClosing = 1;               // a device that plays takes a tenth of this
constexpr const char* soundServer = "pulseaudio";  // PipeWire speaks its language

bool isWanted = false;
double lastLook = 0;
std::atomic<double> lastFill = 0;
std::mutex voicesMutex;
// Never destroyed, since a device that doesn't close may still ask for sound at the program's end.
auto& voices = *new std::vector<std::shared_ptr<Voice>>;

// For the sound thread alone, which outlives the program's end
SDL_AudioDeviceID device = 0;
auto& driver = *new std::string;  // the one that had a device

double MeasureTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Fill(void*, Uint8* buffer, int size) {
    auto* output = reinterpret_cast<float*>(buffer);
    float* end = output + static_cast<std::size_t>(size) / sizeof(float);
    std::fill(output, end, 0.0f);
    const double now = MeasureTime();
    lastFill = now;
    std::lock_guard lock(voicesMutex);
    std::erase_if(voices, [&](const auto& voice) {
        return !voice->Mix(output, static_cast<int>(end - output) / 2, deviceRate, now);
    });
    std::transform(output, end, output, [](float sample) { return std::clamp(sample, -1.0f, 1.0f); });
}

void OpenOutput(const char* driverName) {
    if (SDL_AudioInit(driverName) != 0) return;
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
    SDL_AudioQuit();
}

// A sound server may start after the program, or be restarted. SDL's driver then has to connect anew, and no
// other driver may take its place: it would lock the new server out of the sound card.
void KeepOutputOpen() {
    if (device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
    if (device) LogInfo("The sound device is lost");
    CloseOutput();
    const char* const chosen = SDL_GetHint(SDL_HINT_AUDIODRIVER);
    OpenOutput(!driver.empty() ? driver.c_str() : chosen ? chosen : soundServer);
    device ? LogInfo("There is a sound device now") : CloseOutput();
}

// Otherwise `Fill` does this, which a device may have stopped calling.
void ForgetEnded(double now) {
    const auto isPlaying = [now](const Playhead& playhead) { return playhead.IsPlaying(now); };
    std::lock_guard lock(voicesMutex);
    std::erase_if(voices, [&](const auto& voice) { return !voice->WithPlayhead(isPlaying); });
}

void LookForDevices() {
    const double now = MeasureTime();
    // A recording would end with SDL's driver.
    if (!isWanted || now < lastLook + secondsBetweenLooks || Microphone::IsRecording()) return;
    lastLook = now;
    if (now > lastFill + secondsBetweenLooks) ForgetEnded(now);
    if (!SoundThread::IsIdle()) return;
    SoundThread::Run([] {
        KeepOutputOpen();
        Microphone::FindDevices();
    });
}

const FrameLoop::Registration looking(FrameStep::SoundDevice, LookForDevices);

}  // namespace

void Mixer::OpenDevice() {
    if (std::exchange(isWanted, true)) return;
    lastLook = MeasureTime();
    SoundThread::Run([] {
        OpenOutput(nullptr);
        if (!device) {
            LogInfo(std::string("No sound device: ") + SDL_GetError());
            CloseOutput();  // what listed its microphones can't open them either
        }
        Microphone::FindDevices();
    });
}

void Mixer::CloseDevice() {
    if (!std::exchange(isWanted, false)) return;
    Microphone::Stop();
    SoundThread::Run([] {
        CloseOutput();
        driver.clear();
        Microphone::FindDevices();
    });
    if (!SoundThread::IsIdle(longestClosing)) LogWarning("The sound device doesn't close");
    std::lock_guard lock(voicesMutex);
    voices.clear();
}

bool Mixer::RunsWithFrames() { return !isWanted; }
double Mixer::GetTime() { return isWanted ? MeasureTime() : Clock::GetTime(); }

void Mixer::Add(const std::shared_ptr<Voice>& voice) {
    if (!isWanted) return;
    std::lock_guard lock(voicesMutex);
    if (std::find(voices.begin(), voices.end(), voice) == voices.end()) voices.push_back(voice);
}
