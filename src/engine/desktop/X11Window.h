#pragma once

struct SDL_Window;

// The window's number at the X server; 0 under another window system. In a file of its own, since X's headers
// take the names `Screen` and `Window`.
unsigned long GetX11Window(SDL_Window* window);

// Brings it in front, also from minimised, because the user has just asked for it. SDL asks with the time at
// which this window was last used, and some desktops leave it behind the program that was used since.
void ActivateX11Window(SDL_Window* window);

// Who asks for the clipboard may be gone before it is answered. Xlib would end the program for that.
void SurviveX11Errors();

// At the end of a session the server may go before the program, and Xlib then ends that at once.
void SaveWhenX11Ends(void (*save)());
