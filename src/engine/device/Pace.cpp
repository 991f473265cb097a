#include "device/Pace.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <string_view>
#include <thread>
#include <utility>

#include "base/Background.h"
#include "media/Mixer.h"
#include "net/HttpClient.h"

namespace {

using PaceClock = std::chrono::steady_clock;

constexpr auto fullPaceFrame = PaceClock::duration(std::chrono::seconds(1)) / 30;
constexpr int restingFrameMilliseconds = 200;
constexpr int stillFramesBeforeRest = 10;

bool isRestAllowed = false;
int stillFrames = 0;
PaceClock::time_point nextFrame;

// With its other drivers, the library waits for input by looking a thousand times a second.
bool CanWaitForInput() {
    const char* name = SDL_GetCurrentVideoDriver();
    const std::string_view driver = name ? name : "";
    return driver == "x11" || driver == "wayland";
}

}  // namespace

void Pace::AllowRest() { isRestAllowed = true; }
void Pace::KeepUp() { stillFrames = 0; }
bool Pace::IsResting() { return stillFrames == stillFramesBeforeRest; }

void Pace::WaitForNextFrame() {
    const bool isAllowed = std::exchange(isRestAllowed, false);
    if (!isAllowed) Mixer::Wake();
    if (!isAllowed || Mixer::IsSounding() || Background::IsBusy() || HttpClient::IsBusy()) KeepUp();

    if (!IsResting()) {
        ++stillFrames;
    } else {
        Mixer::SleepAfterSilence();
        if (CanWaitForInput()) SDL_WaitEventTimeout(nullptr, restingFrameMilliseconds);
    }
    // After a slow frame the beat starts anew, instead of making up for what was missed.
    nextFrame = std::max(nextFrame + fullPaceFrame, PaceClock::now());
    std::this_thread::sleep_until(nextFrame);
}
