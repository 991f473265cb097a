/*
 * Bends the passage of time between two keys by one formula for each easing.
 */
#include "animation/Easing.h"

float Ease(Easing easing, float time) {
    const float left = 1 - time;
    switch (easing) {
        case Easing::Linear:
            return time;
        case Easing::In:
            return time * time;
        case Easing::Out:
            return 1 - left * left;
        case Easing::InOut:
            return time * time * (3 - 2 * time);
        case Easing::Back: {
            constexpr float excess = 1.7f;  // passes the end by a tenth of the way
            // At the start left is 1, which gives 1 + 1.7 - 2.7 = 0; near left = 0.42 it peaks at
            // about 1.1.
            return 1 + left * left * (excess - (excess + 1) * left);
        }
        case Easing::Step:
            return time < 1 ? 0.0f : 1.0f;
    }
    return time;
}
