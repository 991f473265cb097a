#pragma once

struct SDL_Window;

// What SDL gets wrong about keys at an X server while an input method is on.
namespace X11Keyboard {

// Around the moment in which SDL connects to the display. It would hold on to a method that is reached
// through X itself (XIM), and give it every key from then on.
class WithoutMethod {
public:
    WithoutMethod();
    ~WithoutMethod();
};

// From now on SDL knows of Shift and Control what the server says with each event: a method keeps some of
// their releases to itself.
void CorrectModifiers();

// A method must never see a secret: it would show it in its list of candidates, and type something else. So
// secrets are typed without SDL and its method, and so is all else where the method isn't SDL's. The texts
// arrive as SDL's events. False where SDL has to take them.
bool StartTyping(SDL_Window* window, bool isSecret);
void StopTyping();
void SetFocus(bool hasFocus);  // of the window

}  // namespace X11Keyboard
