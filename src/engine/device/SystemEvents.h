#pragma once

namespace SystemEvents {

// From now on the program also quits, and saves, when the terminal is closed in which it was started.
void WatchTerminal();

}  // namespace SystemEvents
