/*
 * Two driver commands open a book folder, one bare and one with the reader's controls, and then
 * run frames until the book is ready. Both go through ShowPage, which waits for the first page
 * and, if a page is named, jumps to it and waits again.
 */
#include <stdexcept>

#include "app/BookLaunch.h"
#include "book_runtime/player/Book.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

// Counted anew for each wait, so naming a page allows up to 600 frames.
constexpr int mostFramesToOpen = 300;

void WaitForPage() {
    for (int i = 0; i < mostFramesToOpen; ++i) {
        Driver::RunFrames(1);
        // A page still being loaded doesn't count, which matters for the wait after JumpToPage.
        if (Book::Instance && Book::Instance->IsPlaying() && !Book::Instance->IsLoadingPage()) return;
        // The book is there but its data isn't loaded yet: it is asking for the microphone, and
        // waiting longer wouldn't make a page play.
        if (Book::Instance && Book::Instance->GetData() && !Book::Instance->IsDataLoaded()) return;
    }
    throw std::runtime_error("the page doesn't play");
}

int FindPage(const std::string& name) {
    for (int i = 0; i < Book::Instance->GetPageCount(); ++i) {
        if (Book::Instance->GetPageData(i)->name == name) return i;
    }
    throw std::runtime_error("the book has no page " + name);
}

// Goes on when the book's first page plays, or the one that is named, or when it asks for the microphone.
void ShowPage(const std::string& name) {
    WaitForPage();
    if (name.empty()) return;
    if (!Book::Instance->IsDataLoaded()) {
        throw std::runtime_error("the book asks for the microphone first: grant it, or name no page");
    }
    Book::Instance->JumpToPage(FindPage(name));
    WaitForPage();
}

void Open(const Command::Words& words) {
    BookLaunch::OpenBare(words[0]);
    ShowPage(words[1]);
}

void Read(const Command::Words& words) {
    BookLaunch::Open(words[0]);
    ShowPage(words[1]);
}

const Command openBare("open", "FOLDER [PAGE]", Open);
const Command openWithControls("read", "FOLDER [PAGE]", Read);

}  // namespace
