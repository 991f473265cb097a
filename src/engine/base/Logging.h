#pragma once

#include <string>
#include <string_view>

#include "base/Event.h"

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level = LogLevel::Info;
    std::string text;
};

// May be called from any thread; subscribers hear the lines of other threads at the start of the next frame.
// Secrets never go in.
void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

Event<const LogLine&>& EventLogged();
