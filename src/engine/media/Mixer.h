#pragma once

#include <memory>

#include "media/Voice.h"

// The sound device and all that sounds on it.
namespace Mixer {

// Without a device (none found, or none asked for) sounds are silent and run on with the time of the frames.
void OpenDevice();
void CloseDevice();
bool HasDevice();

// An open device takes power also in silence, paused or not, so it is closed after ten seconds without a
// sound or a `Wake`. Waking takes a moment: do it before a sound's time begins to run.
void SleepAfterSilence();
void Wake();
bool IsSounding();

// Seconds by which sounds and videos play.
double GetTime();

// Sounds from now on until it ends or stops; has to be added again when it starts anew.
void Add(const std::shared_ptr<Voice>& voice);

}  // namespace Mixer
