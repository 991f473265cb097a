#include "base/Logging.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

void Write(LogLevel level, std::string_view text) {
    static std::mutex mutex;
    static std::vector<LogLine> waiting;
    std::vector<LogLine> lines;
    {
        std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%.*s\n",
                     level == LogLevel::Info      ? ""
                     : level == LogLevel::Warning ? "warning: "
                                                  : "error: ",
                     static_cast<int>(text.size()), text.data());
        waiting.push_back({level, std::string(text)});
        if (std::this_thread::get_id() != mainThread) return;
        lines.swap(waiting);
    }
    for (const LogLine& line : lines) EventLogged()(line);
}

}  // namespace

void LogInfo(std::string_view text) { Write(LogLevel::Info, text); }
void LogWarning(std::string_view text) { Write(LogLevel::Warning, text); }
void LogError(std::string_view text) { Write(LogLevel::Error, text); }

Event<const LogLine&>& EventLogged() {
    static Event<const LogLine&> event;
    return event;
}
