#pragma once

#include <string>

// Opens unpacked book folders by themselves, without a library around them. The book is read as soon as its
// scene is there; one that can't be read is logged, and the screen stays empty.
namespace BookLaunch {

// With all of the reader's controls. Leaving the book ends the program.
void Open(const std::string& folder);
// With nothing but the buttons that turn its pages.
void OpenBare(const std::string& folder);

}  // namespace BookLaunch
