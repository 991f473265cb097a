#include "base/Logging.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

#include "scene/FrameLoop.h"

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

std::mutex mutex;
// Never destroyed, since threads that nobody waits for may still log at the program's end.
auto& waiting = *new std::vector<LogLine>;

// What subscribers log in their turn is told with the next frame: one that fails at every line would never
// end.
void TellWaitingLines() {
    static bool isTelling = false;
    if (std::exchange(isTelling, true)) return;
    std::vector<LogLine> lines;
    {
        std::lock_guard lock(mutex);
        lines.swap(waiting);
    }
    for (const LogLine& line : lines) EventLogged()(line);
    isTelling = false;
}

const FrameLoop::Registration telling(FrameStep::LogLines, TellWaitingLines);

void Write(LogLevel level, std::string_view text) {
    const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
    {
        std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
        waiting.push_back({level, std::string(text)});
    }
    if (std::this_thread::get_id() == mainThread) TellWaitingLines();
}

}  // namespace

void LogInfo(std::string_view text) { Write(LogLevel::Info, text); }
void LogWarning(std::string_view text) { Write(LogLevel::Warning, text); }
void LogError(std::string_view text) { Write(LogLevel::Error, text); }

Event<const LogLine&>& EventLogged() {
    static Event<const LogLine&> event;
    return event;
}
