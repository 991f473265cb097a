#pragma once

#include "api/Library.h"
#include "store/Store.h"

// Plays the "past" of the people in a new store: weeks of readings and games, sent the way a client would
// have, so that coins, badges and statistics fit them. README.md describes its form.
void PlayDemoPast(Store& store, const Library& library);
