#include "base/Heap.h"

#include <malloc.h>

// Pictures come and go by the megabyte. Left to itself, the allocator keeps their memory, and parts it among
// threads, until the program takes half as much again as it uses.
void Heap::SetUp() {
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
    mallopt(M_ARENA_MAX, 2);
}

void Heap::GiveBack() { malloc_trim(0); }
