#pragma once

#include <functional>

// SDL's calls about sound devices wait for the sound server, which may have stopped answering. So they are
// made here, one after another, and the program goes on without them.
namespace SoundThread {

void Run(std::function<void()> call);
// Whether all calls have returned by then.
bool IsIdle(double seconds = 0);

}  // namespace SoundThread
