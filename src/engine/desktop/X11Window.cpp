/*
 * Works on SDL's window through Xlib, with the display and window handles that SDL hands out.
 * Elsewhere than on X11 these handles are empty: the number is then 0 and activating does nothing.
 * The two error handlers belong to the whole process, not to a window.
 */
#include "desktop/X11Window.h"

#include <SDL_syswm.h>
#include <X11/Xlib.h>

#include <cstdlib>

#include "base/Logging.h"

namespace {

// Nothing in it elsewhere than on X11.
auto FindHandles(SDL_Window* window) {
    SDL_SysWMinfo info{};
    // SDL reads this version before it fills in the rest, so it comes first.
    SDL_VERSION(&info.version);
    const bool isX11 = window && SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11;
    return isX11 ? info.info.x11 : decltype(info.info.x11){};
}

}  // namespace

unsigned long GetX11Window(SDL_Window* window) { return FindHandles(window).window; }

void ActivateX11Window(SDL_Window* window) {
    const auto [display, id] = FindHandles(window);
    if (!display) return;
    constexpr long byUser = 2;
    XEvent event{};
    event.xclient = {.type = ClientMessage,
                     .window = id,
                     .message_type = XInternAtom(display, "_NET_ACTIVE_WINDOW", false),
                     .format = 32};
    event.xclient.data.l[0] = byUser;
    XSendEvent(display, DefaultRootWindow(display), false, SubstructureRedirectMask | SubstructureNotifyMask,
               &event);
    // Xlib may hold the request back in its buffer until something flushes it.
    XFlush(display);
}

void SurviveX11Errors() {
    XSetErrorHandler([](Display* display, XErrorEvent* error) {
        std::array<char, 200> reason{};
        XGetErrorText(display, error->error_code, reason.data(), reason.size());
        LogWarning(std::string("X server: ") + reason.data());
        return 0;
    });
}

void SaveWhenX11Ends(void (*save)()) {
    static void (*saving)() = nullptr;
    saving = save;
    XSetIOErrorHandler([](Display*) -> int {
        // Emptied before the call, so that saving can't start a second time from within itself.
        if (const auto call = std::exchange(saving, nullptr)) call();
        std::_Exit(1);
    });
}
