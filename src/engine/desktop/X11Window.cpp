#include "desktop/X11Window.h"

#include <SDL_syswm.h>
#include <X11/Xlib.h>

#include <cstdlib>

#include "base/Logging.h"

unsigned long GetX11Window(SDL_Window* window) {
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    const bool isX11 = window && SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11;
    return isX11 ? info.info.x11.window : 0;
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
        if (const auto call = std::exchange(saving, nullptr)) call();
        std::_Exit(1);
    });
}
