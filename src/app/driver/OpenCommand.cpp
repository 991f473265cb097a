#include <stdexcept>

#include "app/BookLaunch.h"
#include "book_runtime/player/Book.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

constexpr int mostFrames = 300;

void WaitForPage() {
    for (int i = 0; i < mostFrames; ++i) {
        Driver::RunFrames(1);
        if (Book::Instance && Book::Instance->IsPlaying() && !Book::Instance->IsLoadingPage()) return;
    }
    throw std::runtime_error("the page doesn't play");
}

int FindPage(const std::string& name) {
    for (int i = 0; i < Book::Instance->GetPageCount(); ++i) {
        if (Book::Instance->GetPageData(i)->name == name) return i;
    }
    throw std::runtime_error("the book has no page " + name);
}

// Opens an unpacked book on the book screen and goes on when its first page plays, or the one that is named.
void Open(const Command::Words& words) {
    BookLaunch::Open(words[0]);
    WaitForPage();
    if (words[1].empty()) return;
    Book::Instance->JumpToPage(FindPage(words[1]));
    WaitForPage();
}

const Command open("open", "FOLDER [PAGE]", Open);

}  // namespace
