#pragma once

#include "api/Library.h"
#include "store/Store.h"

// What a child's readings add up to. README.md says how each figure comes about.
namespace Statistics {

// Coins, times and streaks, as a profile carries them.
Json Of(Store& store, int child);

// The days from one to another, each with its goal and the streak up to it.
Json History(Store& store, int child, const std::string& from, const std::string& to);

// The figures of the dashboard.
Json Report(Store& store, const Library& library, int child);

}  // namespace Statistics
