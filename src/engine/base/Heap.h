#pragma once

// How much freed memory the program keeps. Memory that went back to the system is slow to get again, and the
// graphics driver takes and frees megabytes in every frame.
namespace Heap {

void SetUp();
void GiveBack();  // all that is free, which takes some milliseconds

}  // namespace Heap
