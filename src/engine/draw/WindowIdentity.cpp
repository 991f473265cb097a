/*
 * Passes the program's name, window class and icon on to SDL. The name travels as hints and the
 * class as environment variables, which are there for SDL to find when it opens the window; the
 * icon instead needs the window that Screen already has.
 */
#include "draw/WindowIdentity.h"

#include <SDL.h>

#include "draw/Pictures.h"
#include "draw/Screen.h"

namespace {

std::string applicationName;

}  // namespace

void WindowIdentity::SetName(const std::string& name) {
    applicationName = name;
    SDL_SetHint(SDL_HINT_APP_NAME, name.c_str());
    SDL_SetHint(SDL_HINT_SCREENSAVER_INHIBIT_ACTIVITY_NAME, "Reading");
}

const std::string& WindowIdentity::GetName() { return applicationName; }

void WindowIdentity::SetClass(const std::string& name) {
    // SDL has no hints for these.
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", name.c_str(), true);
    SDL_setenv("SDL_VIDEO_WAYLAND_WMCLASS", name.c_str(), true);
}

void WindowIdentity::SetIcon(const std::string& path) {
    const auto icon = Pictures::Read(path, 128);
    if (!icon) return;
    // The surface borrows the icon's pixels and doesn't copy them, so `icon` has to outlive it. A
    // row is four bytes a pixel.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(icon->EditPixels().data(), icon->GetWidth(), icon->GetHeight(), 32,
                                           icon->GetWidth() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(Screen::GetWindow(), surface);
    SDL_FreeSurface(surface);
}
