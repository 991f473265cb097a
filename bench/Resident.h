#pragma once

#include <malloc.h>

#include <fstream>

// The memory of this program, in megabytes.
inline double Resident() {
    std::ifstream status("/proc/self/statm");
    double pages = 0;
    status >> pages >> pages;
    return pages * 4096 / 1e6;
}

// What of it is heap in use. The rest of the heap comes and goes by tens of megabytes.
inline double HeapInUse() {
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}
