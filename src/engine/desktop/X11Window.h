#pragma once

struct SDL_Window;

// The window's number at the X server; 0 under another window system. In a file of its own, since X's headers
// take the names `Screen` and `Window`.
unsigned long GetX11Window(SDL_Window* window);
