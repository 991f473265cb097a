#pragma once

#include <ctime>

// The work of this thread so far. What other programs take of the machine doesn't count.
inline double GetThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
