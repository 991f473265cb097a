/*
 * Looks after the surroundings of the open book: it pauses the book while the program is
 * minimized, shows the colouring tools on pages that have such a game, and saves pictures of the
 * screen. Page and pause events from the book drive the tools, while the program's pause event
 * drives FollowProgram(). A picture passes from TakeScreenshot(), which settles its path, to the
 * Capture() routine, which waits for the frame, reads the screen and hands the picture over for
 * saving.
 */
#include "reader/BookController.h"

#include <cstdlib>
#include <filesystem>

#include "base/Clock.h"
#include "base/Logging.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "content_log/Log.h"
#include "device/Application.h"
#include "device/Device.h"
#include "draw/Pictures.h"
#include "draw/Screen.h"
#include "games/colouring/ColoringBook.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"

REGISTER_COMPONENT(BookController);

namespace {

using Platform = Device::Platform;
namespace fs = std::filesystem;

constexpr const char* productName = "Reader";

fs::path GetHome(const char* folder) {
    const char* home = std::getenv("HOME");
    // Without HOME the path starts at the current folder.
    return fs::path(home ? home : ".") / folder;
}

fs::path FindFolder(const std::string& name) {
    switch (Device::Get().platform) {
        case Platform::Android:
        case Platform::IOS:
            return GetHome("Pictures") / name;  // the device's gallery, with an album of that name
        case Platform::MacOS:
            return GetHome("Pictures") / productName / name;
        default:
            return GetHome("Documents") / productName / name;
    }
}

// Two moments can have the same name.
std::string FindFreePath(const std::string& folder, const std::string& fileName) {
    // Any folders inside the name are dropped: "a/b.jpg" becomes "b.jpg", so the picture stays in
    // the chosen folder.
    fs::path path = FindFolder(folder) / fs::path(fileName).filename();
    // The extension has to change before the search below, which must test the name that will
    // really be written.
    if (Device::Get().platform == Platform::Linux) path.replace_extension(".png");
    // Taken once, outside the loop, so the numbers don't pile up: after "a.png" come "a_2.png" and
    // "a_3.png", not "a_2_3.png".
    const std::string stem = path.stem().string();
    for (int i = 2; fs::exists(path); ++i) {
        path.replace_filename(stem + "_" + std::to_string(i) + path.extension().string());
    }
    return path.string();
}

}  // namespace

void BookController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("controls", mControls)("colouringTools", mColoringBookOverlay)("onScreenshotTaken",
                                                                          EventScreenshotTaken);
}

void BookController::OnCreate() {
    Instance = this;
    Application::EventPause().Add(this, &BookController::OnMinimized);
    ColoringBook::EventScreenshotWanted.Add(this, &BookController::SavePainting);
}

void BookController::OnStart() {
    // Without a book there are no page events to follow, but the handlers added in OnCreate()
    // remain.
    if (!Book::Instance) return;
    Book::Instance->EventPageLoading.Add(this, &BookController::OnPageLoading);
    Book::Instance->EventPageLoaded.Add(this, &BookController::OnPageLoaded);
    Book::Instance->EventPaused.Add(*this, [this] { ShowTools(false); });
    Book::Instance->EventResumed.Add(*this, [this] { ShowTools(true); });
}

void BookController::ShowUserInterface(bool aIsShown) {
    if (!mControls) return;
    mControls->SetAlpha(aIsShown ? 1 : 0);
    mControls->SetInteractable(aIsShown);
}

void BookController::OnMinimized(bool aIsMinimized) {
    mIsMinimized = aIsMinimized;
    FollowProgram();
}

// Nobody can read along while the program is out of sight.
void BookController::FollowProgram() {
    Book* book = Book::Instance.Get();
    if (!book) return;
    // Only a pause made here is remembered. A book that the reader paused before minimizing is
    // left alone, and so stays paused on return.
    if (mIsMinimized && book->IsPlaying() && !book->IsPaused()) {
        mHasPausedBook = true;
        book->Pause();
    } else if (!mIsMinimized && std::exchange(mHasPausedBook, false)) {
        book->Resume();
    }
}

// The tools of a page to colour

void BookController::OnPageLoading(int) {
    if (!mColoringBookOverlay) return;
    mColoringBookOverlay->OnStop();
    mColoringBookOverlay->SetActive(false);
}

void BookController::OnPageLoaded(int) {
    // A page can finish loading while the program is minimized; the book is then paused here,
    // since no new pause event would do it.
    FollowProgram();
    const Page* page = Book::Instance->GetCurrentPage();
    // The cast gives null for a page with another game or none, and the tools then stay hidden.
    auto* game = page ? dynamic_cast<ColoringBook*>(page->GetGame()) : nullptr;
    if (!game || !mColoringBookOverlay) return;
    mColoringBookOverlay->Load(game);
    mColoringBookOverlay->OnPlay();
}

void BookController::ShowTools(bool aIsShown) {
    // The check for a game keeps a resumed book from showing tools that have nothing to colour.
    if (mColoringBookOverlay && mColoringBookOverlay->GetGame()) mColoringBookOverlay->SetActive(aIsShown);
}

// Pictures of the screen

std::string BookController::GetTimeStamp(const DateTime& aTime) {
    const DateTime::Parts parts = aTime.GetParts();
    // Joins the digits as text and doesn't add the numbers. Without leading zeros, 11 January and
    // 1 November 2024 both give "2024111", which is why FindFreePath() must look for a free name.
    const auto join = [](int a, int b, int c) {
        return std::to_string(a) + std::to_string(b) + std::to_string(c);
    };
    return join(parts.year, parts.month, parts.day) + "_" + join(parts.hour, parts.minute, parts.second);
}

void BookController::TakeScreenshot(const std::string& aFolder, std::string aFileName, bool aDisableUI) {
    // A book that is neither playing nor paused gives no picture, and the controls aren't touched.
    if (!Book::Instance || (!Book::Instance->IsPlaying() && !Book::Instance->IsPaused())) return;
    if (aDisableUI) ShowUserInterface(false);
    if (aFileName.empty()) aFileName = "Screenshot_" + GetTimeStamp(Clock::GetNow()) + ".jpg";
    // The path is settled now, before the routine waits, so the time in the name is that of the
    // request.
    StartRoutine(Capture(FindFreePath(aFolder, aFileName), aDisableUI));
}

void BookController::SavePainting() {
    TakeScreenshot("My Paintings", "Painting_" + GetTimeStamp(Clock::GetNow()) + ".jpg", true);
}

// The path is taken by value because the routine goes on after its caller has returned.
Routine BookController::Capture(std::string aPath, bool aDisableUI) {
    EventTakeScreenshot(aDisableUI);
    // The controls were hidden during this frame, so the screen is read once the frame has been
    // drawn without them.
    co_await EndOfFrame();
    const auto picture = Screen::Read();
    // Comes before the check of the picture, so that the controls return even when reading the
    // screen failed.
    if (aDisableUI) ShowUserInterface(true);
    if (!picture) {
        LogError("BookController: error while taking screenshot!");
        co_return;
    }
    // The callback holds its own copy of the path, as the routine's copy may be gone by the time
    // saving ends.
    Pictures::Save(*this, picture, aPath, [this, aPath](bool isSaved) {
        if (!isSaved) return LogError("BookController: error while taking screenshot!");
        Log::Note("BookController: screenshot taken! Path: " + aPath, "");
        EventScreenshotTaken(aPath);
    });
}
