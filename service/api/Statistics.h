#pragma once

#include "store/Store.h"

// What a child's readings add up to. Days are those on the clock of the device that reported them.
namespace Statistics {

// Seconds read on each day.
std::map<std::string, float> TimePerDay(Store& store, int child);

Json Of(Store& store, const Json& child);

// The days from one to another, each with its goal and the streak that it is part of.
Json History(Store& store, const Json& child, const std::string& from, const std::string& to);

}  // namespace Statistics
