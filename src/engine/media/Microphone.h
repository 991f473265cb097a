#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "media/AudioClip.h"

// Records from one of the device's microphones into a clip, with each frame what was heard since the last
// one.
namespace Microphone {

// Phones let a program listen only after their user has agreed; a desktop doesn't ask.
bool IsPermitted();
void AskPermission(const std::function<void(bool isGranted)>& answer);

bool HasDevice();
// Names, the desktop's default first, as they were found last.
std::vector<std::string> GetDevices();
void FindDevices();  // on the sound thread

// Records from the device of that name; without one, from the desktop's default at that moment. Gives a clip
// of that length, silent where nothing was recorded yet; none where there is no such device. A looping
// recording goes on at the clip's start when it is full, another one ends; so does one whose device can't be
// opened, is lost or stops answering. Ends one that is under way.
std::shared_ptr<AudioClip> Start(const std::string& device, float seconds, int rate, bool isLooping);
void Stop();
bool IsRecording();
std::int64_t GetPosition();  // the frame of the clip that is recorded next

// For tests and the driver: a microphone that hears this sound once, by the time of the frames; none for
// null.
void SetHeard(std::shared_ptr<AudioClip> sound);
void SetDeviceNames(std::vector<std::string> names);  // all of them hear it
void UseSystemDevices();
// And a system that has yet to be asked, with what its user will say.
enum class Permission { Granted, WillGrant, WillRefuse };
void SetPermission(Permission permission);

}  // namespace Microphone
