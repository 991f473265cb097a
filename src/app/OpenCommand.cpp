#include <stdexcept>

#include "app/BookLaunch.h"
#include "book_runtime/player/Book.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

constexpr int mostFrames = 300;

// Opens an unpacked book on the book screen and goes on when its first page plays.
void Open(const Command::Words& words) {
    BookLaunch::Open(words[0]);
    for (int i = 0; i < mostFrames; ++i) {
        Driver::RunFrames(1);
        if (Book::Instance && Book::Instance->IsPlaying()) return;
    }
    throw std::runtime_error("the first page doesn't play");
}

const Command open("open", "FOLDER", Open);

}  // namespace
