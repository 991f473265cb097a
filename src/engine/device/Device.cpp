#include "device/Device.h"

#include <SDL_cpuinfo.h>

#include "ui/Canvas.h"

Device& Device::Get() {
    static Device device{.memoryMegabytes = SDL_GetSystemRAM()};
    return device;
}

Event<>& Device::EventScreenChanged() {
    static Event<> event;
    return event;
}

void Device::SetScreen(Vec2 size, Margins newSafeArea) {
    if (size == screenSize && newSafeArea == safeArea) return;
    screenSize = size;
    safeArea = newSafeArea;
    Canvas::SetDirty();
    EventScreenChanged()();
}
