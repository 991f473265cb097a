/*
 * Loads a scene and, once it is there, the book whose folder was left in nextFolder. Both ways of
 * opening run through OpenIn and Read and differ only in the scene. Read hooks up the book's
 * events before loading it, and those handlers use nextFolder again later.
 */
#include "app/BookLaunch.h"

#include "base/Files.h"
#include "base/Logging.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/text/WordTooltipController.h"
#include "device/Application.h"
#include "scene/Scene.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

std::string nextFolder;

// There is no other way on from the last page of a book that was opened by itself.
void OnBookEnded(bool isFinished) {
    if (!isFinished) return Application::Quit();
    // With a navigator the same folder is opened afresh, scene included; without one the book just
    // goes back to its first page.
    PresenterNavigator::Instance ? BookLaunch::Open(nextFolder) : Book::Instance->LoadPage(0);
}

void TakeWordList() {
    WordTooltipController::Setup(Files::Read(nextFolder + "/words.json").value_or(""), Book::Instance.Get());
}

void Read() {
    // One launch handles one scene load; otherwise a later scene would open the book again.
    Scene::EventLoaded().Remove(Read);
    Book* book = Book::Instance.Get();
    if (!book) return LogError("the book screen has no book");
    book->EventBookEnded.Add(OnBookEnded);
    book->EventDataLoaded.Add(TakeWordList);
    PresenterNavigator::OpenScreen("Book");
    try {
        book->Load(nextFolder, "", 0);
    } catch (const std::exception& error) {
        LogError("book " + nextFolder + ": " + error.what());
    }
}

void OpenIn(const std::string& scene, const std::string& folder) {
    nextFolder = folder;
    // Removing first keeps Read from being registered twice when a second book is opened before
    // the first scene has loaded.
    Scene::EventLoaded().Remove(Read);
    Scene::EventLoaded().Add(Read);
    Scene::Load(scene);
}

}  // namespace

void BookLaunch::Open(const std::string& folder) { OpenIn("app", folder); }
void BookLaunch::OpenBare(const std::string& folder) { OpenIn("book", folder); }
