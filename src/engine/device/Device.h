#pragma once

#include <cstdint>
#include <string>

#include "base/Event.h"
#include "base/FieldType.h"
#include "base/Geometry.h"

// Facts of the device that the program runs on. Tests and the driver can set each of them.
struct Device {
    enum class Platform { Linux, Android, IOS, Windows, MacOS };

    Platform platform = Platform::Linux;  // that the program presents itself as
    Vec2 screenSize{1280, 800};
    Margins safeArea;       // pixels at the edges that belong to the system
    float dotsPerInch = 0;  // 0 when the display doesn't tell
    bool hasTouch = false;
    bool isKeyboardShown = false;  // on the screen; X11 and Wayland don't tell
    bool hasNetwork = true;
    std::int64_t memoryMegabytes = 0;

    static Device& Get();

    // Asks the system for the display's density and for a touch screen.
    void Detect();

    // Sets both and tells it, when one of them is new.
    void SetScreen(Vec2 size, Margins newSafeArea = {});
    static Event<>& EventScreenChanged();
};

template <>
struct EnumNames<Device::Platform> {
    static constexpr std::array names{"Linux", "Android", "IOS", "Windows", "MacOS"};
};
