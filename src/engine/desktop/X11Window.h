#pragma once

#include <string>

struct SDL_SysWMmsg;
struct SDL_Window;

// In a file of their own, since X's headers take the names `Screen` and `Window`.

// The window's number at the X server; 0 under another window system.
unsigned long GetX11Window(SDL_Window* window);

// What the key types by itself; "" for other keys, events and window systems.
std::string GetTypedText(const SDL_SysWMmsg& event);
