#include "app/BookLaunch.h"

#include "base/Files.h"
#include "base/Logging.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/text/WordTooltipController.h"
#include "scene/Scene.h"

namespace {

std::string nextFolder;

// There is no other way on from the last page of a book that was opened by itself.
void ReadAgain(bool) { Book::Instance->LoadPage(0); }

void TakeWordList() {
    WordTooltipController::Setup(Files::Read(nextFolder + "/words.json").value_or(""), Book::Instance.Get());
}

void Read() {
    Scene::EventLoaded().Remove(Read);
    Book* book = Book::Instance.Get();
    if (!book) return LogError("the book screen has no book");
    book->EventBookEnded.Add(ReadAgain);
    book->EventDataLoaded.Add(TakeWordList);
    try {
        book->Load(nextFolder, "", 0);
    } catch (const std::exception& error) {
        LogError("book " + nextFolder + ": " + error.what());
    }
}

}  // namespace

void BookLaunch::Open(const std::string& folder) {
    nextFolder = folder;
    Scene::EventLoaded().Remove(Read);
    Scene::EventLoaded().Add(Read);
    Scene::Load("book");
}
