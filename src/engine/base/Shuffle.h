#pragma once

#include <utility>

#include "base/Clock.h"

// Puts the items of a list or text into a random order, every order being as likely.
template <class List>
void Shuffle(List& items) {
    for (int i = static_cast<int>(items.size()) - 1; i > 0; --i)
        std::swap(items[i], items[Clock::GetRandom(i + 1)]);
}
