#pragma once

#include <memory>

#include "media/Voice.h"

// The sound device and all that sounds on it.
namespace Mixer {

// From now on sounds run with the real time, and with the device, which may come late, be lost or stop
// answering: nothing waits for it, and what plays when it is there is heard from where it has got to.
void OpenDevice();
// Back to how it began: sounds are silent and run with the time of the frames.
void CloseDevice();
bool RunsWithFrames();

// Seconds by which sounds and videos play.
double GetTime();

// Sounds from now on until it ends or stops; has to be added again when it starts anew.
void Add(const std::shared_ptr<Voice>& voice);

}  // namespace Mixer
