/*
 * Prints the lines that Driver::TakeLog returns, with a prefix for warnings and errors alone, and
 * passes the text given to `allow` on to Driver::Allow.
 */
#include <ostream>

#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

void Log(const Command::Words&) {
    for (const LogLine& line : Driver::TakeLog()) {
        if (line.level == LogLevel::Warning) Driver::Output() << "warning: ";
        if (line.level == LogLevel::Error) Driver::Output() << "error: ";
        Driver::Output() << line.text << "\n";
    }
}

const Command log("log", "", Log);
const Command allow("allow", "TEXT", [](const Command::Words& words) { Driver::Allow(words[0]); });

}  // namespace
