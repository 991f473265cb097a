#include "base/Heap.h"

#include <malloc.h>

// Pictures come and go by the megabyte. Memory that is mapped for each of them, or given back in between, has
// to be cleared by the system page by page, which takes longer than drawing. With an arena for each thread,
// the program would take more of it.
void Heap::SetUp() {
    mallopt(M_MMAP_THRESHOLD, 32 << 20);  // the highest allowed
    mallopt(M_TRIM_THRESHOLD, 32 << 20);
    mallopt(M_ARENA_MAX, 2);
}

void Heap::GiveBack() { malloc_trim(0); }
