/*
 * Passes the system's news on as events, and asks the system for message boxes and browsers. A
 * wish to quit is only noted by Quit(); the frame loop's Quit step then calls QuitNow(), which
 * tells the listeners a single time, however often it is called.
 */
#include "device/Application.h"

#include <SDL.h>

#include "base/Logging.h"
#include "scene/FrameLoop.h"

namespace {

bool isQuitting = false;
bool hasQuit = false;
bool keepsAddresses = false;

const FrameLoop::Registration quitting(FrameStep::Quit, [] {
    if (isQuitting) Application::QuitNow();
});

bool IsWebOrMailAddress(std::string_view address) {
    const auto startsWith = [address](std::string_view scheme) {
        return address.size() > scheme.size() &&
               std::equal(scheme.begin(), scheme.end(), address.begin(),
                          [](char a, char b) { return a == (b >= 'A' && b <= 'Z' ? b + 'a' - 'A' : b); });
    };
    // Spaces and control characters are refused. As unsigned bytes, those of UTF-8 letters lie
    // above 127 and pass.
    const bool isPlain =
        std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
    return isPlain && (startsWith("https://") || startsWith("http://") || startsWith("mailto:"));
}

}  // namespace

Event<bool>& Application::EventFocus() {
    // Made at the first call, so that static objects elsewhere can subscribe whatever the order of
    // their construction.
    static Event<bool> event;
    return event;
}

Event<bool>& Application::EventPause() {
    static Event<bool> event;
    return event;
}

Event<>& Application::EventQuit() {
    static Event<> event;
    return event;
}

Event<>& Application::EventLowMemory() {
    static Event<> event;
    return event;
}

void Application::Quit() { isQuitting = true; }

void Application::QuitNow() {
    // Marked before the listeners are told: one that calls QuitNow() again doesn't set off a
    // second round.
    if (!std::exchange(hasQuit, true)) EventQuit()();
}

bool Application::HasQuit() { return hasQuit; }

void Application::TellFailure(const std::string& title, const std::string& reason) {
    SDL_Quit();  // or no signal would end the program while the box is open
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), reason.c_str(), nullptr);
}

bool Application::OpenAddress(const std::string& address) {
    if (!IsWebOrMailAddress(address)) {
        LogWarning("Only web and mail addresses are opened");
        return false;
    }
    if (keepsAddresses) return true;
    // Starts the browser without a shell, with the address as its one argument.
    return SDL_OpenURL(address.c_str()) == 0;
}

void Application::KeepAddresses() { keepsAddresses = true; }
