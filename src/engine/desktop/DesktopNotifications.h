#pragma once

#include <string>

// The notices that the desktop shows, through org.freedesktop.Notifications.
namespace DesktopNotifications {

struct Notice {
    std::string application;  // its name for people
    std::string id;           // names its icon and its desktop file, so that a click can open it
    std::string title;
    std::string body;  // plain text
};

// Waits for the desktop's answer, so it is not for the frame loop. False, and logged, when nobody took it.
bool Post(const Notice& notice);

}  // namespace DesktopNotifications
