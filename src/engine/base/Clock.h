#pragma once

#include <cstdint>

#include "base/DateTime.h"

// The only source of time and chance. Tests and the driver set all of it.
namespace Clock {

float GetDelta();         // length of this frame in seconds, at most a quarter of one
double GetTime();         // game time: the sum of all frames
double GetRealTime();     // seconds since the program started
std::int64_t GetFrame();  // number of this frame

DateTime GetNow();  // in the local zone
DateTime GetUtcNow();

// Called by the frame loop.
void Advance(float seconds);

// From here on the date and the real time run with game time, the date from `date` on; or with the system's
// clock again.
void SetDate(const DateTime& date);
void UseSystemDate();

// A whole number from 0 to `count` - 1, and a number from 0 to just below 1.
int GetRandom(int count);
float GetRandom();
void SetSeed(std::uint64_t seed);

}  // namespace Clock
