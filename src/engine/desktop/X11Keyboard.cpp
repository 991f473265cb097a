/*
 * Types text through X input contexts for input methods that SDL doesn't serve, and corrects SDL's
 * modifier state by the X server's. `WithoutMethod` saves the user's XMODIFIERS and hides such a
 * method while it lives; `StartTyping` chooses a context by the saved value. `OnEvent` then turns
 * key presses into SDL text events while `typingContext` is set.
 */
#include "desktop/X11Keyboard.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xlib.h>

#include <clocale>
#include <cstdlib>

namespace {

constexpr const char* variable = "XMODIFIERS";
constexpr const char* noMethod = "@im=none";  // which still composes accents

std::string usersMethod;
XIC typingContext = nullptr;

// SDL talks to these over D-Bus.
bool IsServedBySdl(const std::string& method) {
    return method.empty() || method == noMethod || method.find("@im=ibus") != std::string::npos ||
           method.find("@im=fcitx") != std::string::npos;
}

XIC OpenContext(SDL_Window* window, const char* method) {
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    if (!window || !SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return nullptr;
    // Copied, because the next setlocale may overwrite the returned text. The user's locale
    // applies only while the method is opened.
    const std::string locale = std::setlocale(LC_CTYPE, nullptr);
    std::setlocale(LC_CTYPE, "");  // says which accents there are
    XSetLocaleModifiers(method);
    XIM opened = XOpenIM(info.info.x11.display, nullptr, nullptr, nullptr);
    std::setlocale(LC_CTYPE, locale.c_str());
    if (!opened) return nullptr;
    return XCreateIC(opened, XNInputStyle, XIMPreeditNothing | XIMStatusNothing, XNClientWindow,
                     info.info.x11.window, XNFocusWindow, info.info.x11.window, nullptr);
}

// Follows the server's view in `isHeld` and acts only on a difference. That view doesn't tell left
// from right, so setting uses the left key, while clearing drops both.
void Correct(int eitherKey, int leftKey, bool isHeld) {
    const int held = SDL_GetModState();
    if (isHeld == ((held & eitherKey) != 0)) return;
    SDL_SetModState(static_cast<SDL_Keymod>(isHeld ? held | leftKey : held & ~eitherKey));
}

void Type(XKeyEvent& key) {
    std::array<char, 1024> typed{};
    Xutf8LookupString(typingContext, &key, typed.data(), typed.size() - 1, nullptr, nullptr);
    const std::string text = typed.data();
    // Keys such as Return and Backspace give control characters, which aren't text.
    if (text.empty() || SDL_iscntrl(static_cast<unsigned char>(text[0]))) return;
    SDL_Event event{.type = SDL_TEXTINPUT};
    for (std::size_t i = 0; i < text.size();) {
        // One event holds 32 bytes with the terminator, so 40 ASCII letters go out as 31 and 9.
        // The copy doesn't split a character.
        i += SDL_utf8strlcpy(event.text.text, text.c_str() + i, sizeof event.text.text);
        SDL_PushEvent(&event);
    }
}

// Called before SDL itself looks at the server's event.
int OnEvent(void*, SDL_Event* event) {
    if (event->type != SDL_SYSWMEVENT || event->syswm.msg->subsystem != SDL_SYSWM_X11) return 0;
    XEvent& told = event->syswm.msg->msg.x11.event;
    const bool isKey = told.type == KeyPress || told.type == KeyRelease;
    if (!isKey && told.type != ButtonPress) return 0;
    const unsigned int state = isKey ? told.xkey.state : told.xbutton.state;
    Correct(KMOD_SHIFT, KMOD_LSHIFT, state & ShiftMask);
    Correct(KMOD_CTRL, KMOD_LCTRL, state & ControlMask);
    if (typingContext && told.type == KeyPress && !(state & (ControlMask | Mod1Mask | Mod4Mask)))
        Type(told.xkey);
    return 0;
}

}  // namespace

X11Keyboard::WithoutMethod::WithoutMethod() {
    const char* method = std::getenv(variable);
    usersMethod = method ? method : "";
    // A setting for ibus or fcitx stays as it is, for SDL to use; an unset variable is replaced
    // too.
    if (usersMethod.empty() || !IsServedBySdl(usersMethod)) setenv(variable, noMethod, true);
}

X11Keyboard::WithoutMethod::~WithoutMethod() {
    usersMethod.empty() ? unsetenv(variable) : setenv(variable, usersMethod.c_str(), true);
}

void X11Keyboard::CorrectModifiers() {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    SDL_AddEventWatch(OnEvent, nullptr);
}

bool X11Keyboard::StartTyping(SDL_Window* window, bool isSecret) {
    StopTyping();
    if (isSecret) {
        // A secret bypasses the user's method. Each context is opened once, for the window of the
        // first call, and a failure is kept as null.
        static XIC const withoutMethod = OpenContext(window, noMethod);
        typingContext = withoutMethod;
    } else if (!IsServedBySdl(usersMethod)) {
        // The empty modifiers make Xlib read XMODIFIERS, so `WithoutMethod` must have restored it
        // by now.
        static XIC const withMethod = OpenContext(window, "");
        typingContext = withMethod;
    }
    SetFocus(true);
    // False when no context is in use: opening it failed, or the text isn't secret and
    // `IsServedBySdl` holds.
    return typingContext;
}

void X11Keyboard::StopTyping() {
    SetFocus(false);
    typingContext = nullptr;
}

void X11Keyboard::SetFocus(bool hasFocus) {
    if (typingContext) hasFocus ? XSetICFocus(typingContext) : XUnsetICFocus(typingContext);
}
