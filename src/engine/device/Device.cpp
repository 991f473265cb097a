#include "device/Device.h"

#include "ui/Canvas.h"

Device& Device::Get() {
    static Device device;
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
