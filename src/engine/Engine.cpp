/*
 * Brings up the engine's parts in order, runs frames until the program quits, and shuts the parts
 * down again. Start sets folders and window identity before the window opens; a hidden engine goes
 * without icon, sound and network watching. Stop clears the scene while the other parts still
 * work, then saves, and closes sound and screen last.
 */
#include "Engine.h"

#include <chrono>
#include <thread>

#include "base/Background.h"
#include "base/Folders.h"
#include "base/Heap.h"
#include "base/Preferences.h"
#include "base/SavedFiles.h"
#include "desktop/X11Window.h"
#include "device/Application.h"
#include "device/Device.h"
#include "device/Keyboard.h"
#include "device/SystemEvents.h"
#include "draw/Screen.h"
#include "draw/WindowIdentity.h"
#include "media/Mixer.h"
#include "net/Network.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"

namespace {

// Used both by a normal stop and when the X11 connection ends. Preferences are saved first, then
// background work is stopped, and the saved files are finished last.
void FinishSaving() {
    Preferences::Save();
    Background::Stop();
    SavedFiles::Finish();
}

}  // namespace

void Engine::Start(const Settings& settings) {
    Heap::SetUp();
    // Empty settings leave alone what the caller has set before.
    if (!settings.assets.empty()) Folders::SetAssets(settings.assets);
    if (!settings.data.empty()) Folders::SetData(settings.data);
    if (!settings.id.empty()) WindowIdentity::SetClass(settings.id);
    WindowIdentity::SetName(settings.title);
    Screen::Open(settings.title, settings.size, settings.isHidden);
    Keyboard::StopTyping();  // SDL begins with it on
    SystemEvents::WatchTerminal();
    if (settings.isHidden) return;
    if (!settings.icon.empty()) WindowIdentity::SetIcon(Folders::FindAsset(settings.icon));
    Device::Get().Detect();
    Mixer::OpenDevice();
    // The window is lost in this case, so the data is saved at once instead of waiting for Stop.
    SaveWhenX11Ends([] {
        Application::QuitNow();
        FinishSaving();
    });
    if (settings.isOffline) {
        Device::Get().hasNetwork = false;
    } else {
        Network::Watch();
    }
}

void Engine::Run() {
    using Clock = std::chrono::steady_clock;
    // About 33 milliseconds.
    constexpr auto frameLength = std::chrono::duration_cast<Clock::duration>(std::chrono::seconds(1)) / 30;
    auto last = Clock::now();
    auto next = last;
    while (!Application::HasQuit()) {
        const auto now = Clock::now();
        // The exchange yields the time of the previous frame while storing this one, so a frame is
        // given the seconds really passed. The first gets about 0.
        FrameLoop::RunFrame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
        // After a slow frame the beat starts anew, instead of making up for what was missed.
        next = std::max(next + frameLength, Clock::now());
        std::this_thread::sleep_until(next);
    }
}

void Engine::Stop() {
    Scene::Clear();
    FinishSaving();  // also what objects kept when they were told of the end
    Mixer::CloseDevice();
    Screen::Close();
}
