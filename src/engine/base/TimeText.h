#pragma once

#include <cstdio>
#include <string>

// "2:05" for 125.4 seconds. The minutes begin anew with each hour.
inline std::string ToMinutesAndSeconds(float seconds) {
    char text[32];
    const int whole = static_cast<int>(seconds);
    std::snprintf(text, sizeof text, "%d:%02d", whole / 60 % 60, whole % 60);
    return text;
}
