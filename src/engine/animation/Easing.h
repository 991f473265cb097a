#pragma once

#include "base/FieldType.h"

// How a value goes from one key to the next: at an even pace, starting slowly, ending slowly, both, passing
// its end a little before it settles, or all at once when the next key is reached.
enum class Easing { Linear, In, Out, InOut, Back, Step };
template <>
struct EnumNames<Easing> {
    static constexpr std::array names{"Linear", "In", "Out", "InOut", "Back", "Step"};
};

// The part of the way covered after that part of the time, both from 0 to 1.
float Ease(Easing easing, float time);
