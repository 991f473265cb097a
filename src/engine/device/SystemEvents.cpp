#include <SDL.h>

#include "device/Application.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "ui/Canvas.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"

// Hands on what the window system tells.
namespace {

// The system counts rows from the top; a position is the middle of its pixel.
Vec2 ToScreen(float x, float y) { return {x + 0.5f, Device::Get().screenSize.y - y - 0.5f}; }

// Fingers by the system's names for them, in the order in which they came; a lifted one leaves a gap.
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
    const Vec2 position = ToScreen(touch.x * size.x - 0.5f, touch.y * size.y - 0.5f);
    const int finger = NumberOf(touch.fingerId);
    if (touch.type == SDL_FINGERDOWN) {
        Pointer::Press(position, finger);
    } else if (touch.type == SDL_FINGERMOTION) {
        Pointer::Move(position, finger);
    } else {
        Pointer::Release(finger);
        fingers[std::size_t(finger - 1)].reset();
    }
}

void Tell(const SDL_WindowEvent& window) {
    switch (window.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED: return Application::EventFocus()(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: return Application::EventFocus()(false);
        case SDL_WINDOWEVENT_MINIMIZED: return Application::EventPause()(true);
        case SDL_WINDOWEVENT_RESTORED: return Application::EventPause()(false);
        case SDL_WINDOWEVENT_EXPOSED: return Canvas::SetDirty();
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return Device::Get().SetScreen({float(window.data1), float(window.data2)}, Device::Get().safeArea);
        default: return;
    }
}

std::optional<Key> FindKey(const SDL_Keysym& key) {
    switch (key.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return Key::Control;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_a: return Key::A;
        case SDLK_c: return Key::C;
        case SDLK_v: return Key::V;
        case SDLK_x: return Key::X;
        default: return {};
    }
}

void Tell(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: return Application::Quit();
        case SDL_APP_LOWMEMORY: return Application::EventLowMemory()();
        case SDL_WINDOWEVENT: return Tell(event.window);
        case SDL_MOUSEMOTION: return Pointer::Move(ToScreen(float(event.motion.x), float(event.motion.y)));
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) return;
            return Pointer::Press(ToScreen(float(event.button.x), float(event.button.y)));
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) Pointer::Release();
            return;
        case SDL_MOUSEWHEEL:
            return Pointer::Scroll(ToScreen(float(event.wheel.mouseX), float(event.wheel.mouseY)),
                                   event.wheel.preciseY);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return Tell(event.tfinger);
        case SDL_KEYDOWN:
            if (auto key = FindKey(event.key.keysym)) Keys::Press(*key);
            return;
        case SDL_KEYUP:
            if (auto key = FindKey(event.key.keysym)) Keys::Release(*key);
            return;
        case SDL_TEXTINPUT: return Keys::Type(event.text.text);
        default: return;
    }
}

void TellSystemEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Tell(event);
}

const FrameLoop::Registration systemEvents(FrameStep::Input, TellSystemEvents);

}  // namespace
