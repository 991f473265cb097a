#include "desktop/X11Window.h"

#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include "base/Utf16.h"

unsigned long GetX11Window(SDL_Window* window) {
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    const bool isX11 = window && SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11;
    return isX11 ? info.info.x11.window : 0;
}

std::string GetTypedText(const SDL_SysWMmsg& event) {
    if (event.subsystem != SDL_SYSWM_X11 || event.msg.x11.event.type != KeyPress) return "";
    XKeyEvent key = event.msg.x11.event.xkey;
    if (key.state & (ControlMask | Mod1Mask | Mod4Mask)) return "";
    char text[16];
    KeySym symbol = NoSymbol;
    const int length = XLookupString(&key, text, sizeof text, &symbol, nullptr);
    const bool isLatin = symbol >= 0xA0 && symbol <= 0xFF;  // such a symbol's number is that of its character
    if (isLatin) return ToUtf8(std::u16string{static_cast<char16_t>(symbol)});
    return length == 1 && text[0] >= ' ' && text[0] < 127 ? std::string(text, 1) : "";
}
