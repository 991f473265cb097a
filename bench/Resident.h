#pragma once

#include <fstream>

// The memory of this program, in megabytes.
inline double Resident() {
    std::ifstream status("/proc/self/statm");
    double pages = 0;
    status >> pages >> pages;
    return pages * 4096 / 1e6;
}
