#pragma once

struct SDL_Window;

// The window's number at the X server; 0 under another window system. In a file of its own, since X's headers
// take the names `Screen` and `Window`.
unsigned long GetX11Window(SDL_Window* window);

// Who asks for the clipboard may be gone before it is answered. Xlib would end the program for that.
void SurviveX11Errors();

// At the end of a session the server may go before the program, and Xlib then ends that at once.
void SaveWhenX11Ends(void (*save)());
