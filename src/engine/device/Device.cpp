/*
 * Holds the one shared record of the device, and has the screen drawn anew when its size or
 * margins change.
 */
#include "device/Device.h"

#include <SDL.h>

#include "ui/Canvas.h"

Device& Device::Get() {
    static Device device{.memoryMegabytes = SDL_GetSystemRAM()};
    return device;
}

Event<>& Device::EventScreenChanged() {
    static Event<> event;
    return event;
}

void Device::Detect() {
    if (SDL_GetDisplayDPI(0, nullptr, &dotsPerInch, nullptr) != 0) dotsPerInch = 0;
    for (int i = 0; i < SDL_GetNumTouchDevices(); ++i) {
        // A touchpad isn't a direct device and doesn't count. What was true before stays true.
        hasTouch |= SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT;
    }
}

void Device::SetScreen(Vec2 size, Margins newSafeArea) {
    if (size == screenSize && newSafeArea == safeArea) return;
    screenSize = size;
    safeArea = newSafeArea;
    Canvas::SetDirty();
    EventScreenChanged()();
}
