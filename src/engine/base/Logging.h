#pragma once

#include <string>
#include <string_view>

#include "base/Event.h"

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level = LogLevel::Info;
    std::string text;
};

// May be called from any thread. Lines of other threads are told to subscribers with the next one of the main
// loop. Secrets never go in.
void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

Event<const LogLine&>& EventLogged();
