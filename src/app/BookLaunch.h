#pragma once

#include <string>

// Opens unpacked book folders on the book screen.
namespace BookLaunch {

// Shows the book screen and reads the book into it in the next frame. A book that can't be read is logged,
// and the screen stays empty.
void Open(const std::string& folder);

}  // namespace BookLaunch
