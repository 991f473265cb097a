/*
 * Switches text input between SDL and the X11 path, and carries the caret's place and the
 * clipboard to SDL. Stopping ends both ways of input, so it needn't know which one was started.
 */
#include "device/Keyboard.h"

#include <SDL.h>

#include "desktop/X11Keyboard.h"
#include "device/Device.h"
#include "draw/Screen.h"

namespace {

Rect typingPlace;

}  // namespace

void Keyboard::StartTyping(bool isSecret) {
    // Without it, a composition is cut after 31 bytes: ten Chinese characters.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // Forgotten, so that SDL hears of the next place even if it is where the last typing ended.
    typingPlace = {};
    X11Keyboard::StartTyping(Screen::GetWindow(), isSecret) ? SDL_StopTextInput() : SDL_StartTextInput();
}

void Keyboard::StopTyping() {
    X11Keyboard::StopTyping();
    SDL_StopTextInput();
}

void Keyboard::SetTypingPlace(Rect place) {
    SDL_Window* window = SDL_GetKeyboardFocus();
    // Without a focused window the place isn't remembered, and the next call tries again.
    if (!window || std::exchange(typingPlace, place) == place) return;
    int width = 0;
    SDL_GetWindowSize(window, &width, nullptr);
    const Vec2 screen = Device::Get().screenSize;
    // From pixels to the window's own units: with 2560 pixels across a window of 1280, 300 becomes
    // 150. The rows are also turned round, as SDL counts them from the top.
    const auto toWindow = [&](float pixels) { return int(pixels * float(width) / screen.x); };
    const SDL_Rect rect{toWindow(place.x), toWindow(screen.y - place.Top()), toWindow(place.width),
                        toWindow(place.height)};
    SDL_SetTextInputRect(&rect);
}

std::string Keyboard::GetClipboard() {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Keyboard::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }
