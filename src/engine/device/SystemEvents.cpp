#include "device/SystemEvents.h"

#include <SDL.h>
#include <unicode/utf16.h>

#include <csignal>

#include "base/Clock.h"
#include "base/Utf16.h"
#include "desktop/X11Keyboard.h"
#include "device/Application.h"
#include "device/Device.h"
#include "draw/Screen.h"
#include "scene/FrameLoop.h"
#include "ui/Canvas.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"

// Hands on what SDL tells.
namespace {

// SDL counts rows from the top.
Vec2 ToScreen(float x, float y) { return {x, Device::Get().screenSize.y - y}; }

Vec2 FromMouse(int x, int y) {
    const float density = Screen::GetPixelDensity();
    return ToScreen(float(x) * density, float(y) * density);
}

// The time given to presses. SDL stamps them only when they are fetched, so a double tap whose first
// half causes a long frame would look like two slow taps.
double lastPollTime = 0;

// Fingers by SDL's names for them, in the order in which they came; a lifted one leaves a gap.
std::vector<std::optional<SDL_FingerID>> fingers;

int NumberOf(SDL_FingerID id) {
    auto place = std::find(fingers.begin(), fingers.end(), id);
    if (place == fingers.end()) {
        place = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (place == fingers.end()) place = fingers.insert(place, id);
        *place = id;
    }
    return int(place - fingers.begin()) + 1;
}

void Tell(const SDL_TouchFingerEvent& touch) {
    const Vec2 size = Device::Get().screenSize;
    const Vec2 position = ToScreen(touch.x * size.x, touch.y * size.y);
    const int finger = NumberOf(touch.fingerId);
    if (touch.type == SDL_FINGERDOWN) {
        Pointer::Press(position, finger, lastPollTime);
    } else if (touch.type == SDL_FINGERMOTION) {
        Pointer::Move(position, finger);
    } else {
        Pointer::Release(finger);
        fingers[std::size_t(finger - 1)].reset();
    }
}

void Tell(const SDL_WindowEvent& window) {
    switch (window.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_FOCUS_LOST:
            X11Keyboard::SetFocus(window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            return Application::EventFocus()(window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
        case SDL_WINDOWEVENT_MINIMIZED:
            SDL_EnableScreenSaver();  // nobody reads
            return Application::EventPause()(true);
        case SDL_WINDOWEVENT_RESTORED:
            SDL_DisableScreenSaver();
            return Application::EventPause()(false);
        case SDL_WINDOWEVENT_EXPOSED:
            return Canvas::SetDirty();
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return Device::Get().SetScreen(
                Vec2{float(window.data1), float(window.data2)} * Screen::GetPixelDensity(),
                Device::Get().safeArea);
        default:
            return;
    }
}

const std::map<SDL_Keycode, Key> keys{
    {SDLK_ESCAPE, Key::Back},   {SDLK_AC_BACK, Key::Back},
    {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter},
    {SDLK_TAB, Key::Tab},       {SDLK_LSHIFT, Key::Shift},
    {SDLK_RSHIFT, Key::Shift},  {SDLK_LCTRL, Key::Control},
    {SDLK_RCTRL, Key::Control}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},     {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},       {SDLK_a, Key::A},
    {SDLK_c, Key::C},           {SDLK_v, Key::V},
    {SDLK_h, Key::H},           {SDLK_t, Key::T},
    {SDLK_x, Key::X},           {SDLK_SPACE, Key::Space},
};

// The letter on the key; where that isn't a Latin one, the letter that this key has on other keyboards.
SDL_Keycode FindKeycode(const SDL_Keysym& key) {
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    const bool isLatin = key.sym < 0x80;
    return isLetter && !isLatin ? int{SDLK_a} + int{key.scancode} - int{SDL_SCANCODE_A} : key.sym;
}

// An input method may keep the release of these to itself.
void TellModifiers(int held) {
    Keys::SetHeld(Key::Shift, held & KMOD_SHIFT);
    Keys::SetHeld(Key::Control, held & KMOD_CTRL);
}

bool isShortcut = false;  // the key that was told last: what it types comes next

void Tell(const SDL_KeyboardEvent& event) {
    isShortcut = event.type == SDL_KEYDOWN && (event.keysym.mod & KMOD_CTRL);
    const auto key = keys.find(FindKeycode(event.keysym));
    if (key == keys.end()) return;
    if (key->second != Key::Shift && key->second != Key::Control) TellModifiers(event.keysym.mod);
    // Held a little too long, these would also answer the question or close the error that they bring up, or
    // take back a tick.
    const bool isAnswer = key->second == Key::Enter || key->second == Key::Space || key->second == Key::Back;
    if (event.repeat && isAnswer) return;
    if (event.type == SDL_KEYDOWN) {
        Keys::Press(key->second);
    } else {
        Keys::Release(key->second);
    }
}

// SDL counts the caret in characters.
void Compose(const char* text, int caret) {
    const std::u16string units = ToUtf16(text);
    int position = 0;
    U16_FWD_N(units.data(), position, static_cast<int>(units.size()), caret);
    Keys::Compose(text, position);
}

void Tell(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::QuitNow();
        case SDL_APP_LOWMEMORY:
            return Application::EventLowMemory()();
        case SDL_WINDOWEVENT:
            return Tell(event.window);
        case SDL_MOUSEMOTION:
            return Pointer::Move(FromMouse(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) return;
            TellModifiers(SDL_GetModState());
            return Pointer::Press(FromMouse(event.button.x, event.button.y), Pointer::mouse, lastPollTime);
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) Pointer::Release();
            return;
        case SDL_MOUSEWHEEL:
            return Pointer::Scroll(FromMouse(event.wheel.mouseX, event.wheel.mouseY),
                                   {event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return Tell(event.tfinger);
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return Tell(event.key);
        case SDL_TEXTINPUT:
            if (!std::exchange(isShortcut, false)) Keys::Type(event.text.text);
            return;
        case SDL_TEXTEDITING:
            return Compose(event.edit.text, event.edit.start);
        case SDL_TEXTEDITING_EXT:
            Compose(event.editExt.text, event.editExt.start);
            return SDL_free(event.editExt.text);
        default:
            return;
    }
}

volatile std::sig_atomic_t isTerminalClosed = 0;

void TellSystemEvents() {
    if (isTerminalClosed) Application::QuitNow();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Tell(event);
    lastPollTime = Clock::GetRealTime();
}

const FrameLoop::Registration systemEvents(FrameStep::SystemEvents, TellSystemEvents);

}  // namespace

// SIGINT and SIGTERM already come as events. Who started the program with `nohup` wants it to go on.
void SystemEvents::WatchTerminal() {
    const auto earlier = std::signal(SIGHUP, [](int) { isTerminalClosed = 1; });
    if (earlier == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}
