/*
 * Takes a picture of the screen and saves it under a path that was free when the request came.
 * TakeScreenshot picks the path and starts a routine, which waits for the end of the frame, reads
 * the screen and hands the picture on to be saved. The outcome reaches listeners as one of two
 * events. When the interface is to be left out, it is hidden before the routine starts and comes
 * back right after the reading.
 */
#include <filesystem>

#include "base/Clock.h"
#include "book_runtime/player/Book.h"
#include "content_log/Log.h"
#include "desktop/UserFolders.h"
#include "device/Device.h"
#include "draw/Pictures.h"
#include "draw/Screen.h"
#include "reader/controls/BookController.h"

namespace {

using Platform = Device::Platform;
namespace fs = std::filesystem;

constexpr const char* productName = "Reader";

fs::path FindFolder(const std::string& name) {
    switch (Device::Get().platform) {
        case Platform::Android:
        case Platform::IOS:
            return fs::path(UserFolders::FindPictures()) / name;  // the gallery, with an album of that name
        case Platform::MacOS:
            return fs::path(UserFolders::FindPictures()) / productName / name;
        default:
            return fs::path(UserFolders::FindDocuments()) / productName / name;
    }
}

// Two moments can have the same name.
std::string FindFreePath(const std::string& folder, const std::string& fileName) {
    // Only the last part of the file name counts: "a/b.jpg" becomes "b.jpg".
    fs::path path = FindFolder(folder) / fs::path(fileName).filename();
    if (Device::Get().platform == Platform::Linux) path.replace_extension(".png");
    const std::string stem = path.stem().string();
    // With an error code the check doesn't throw. A folder that can't be read counts as one
    // without the file, which ends the loop.
    std::error_code unreadable;
    // The stem is taken before the loop, so the numbers don't pile up: where "a.jpg" and "a_2.jpg"
    // exist, the result is "a_3.jpg", not "a_2_3.jpg".
    for (int i = 2; fs::exists(path, unreadable); ++i) {
        path.replace_filename(stem + "_" + std::to_string(i) + path.extension().string());
    }
    return path.string();
}

}  // namespace

std::string BookController::GetTimeStamp(const DateTime& aTime) {
    const DateTime::Parts parts = aTime.GetParts();
    // No zeros are added: year 2024, month 1 and day 5 give "202415".
    const auto join = [](int a, int b, int c) {
        return std::to_string(a) + std::to_string(b) + std::to_string(c);
    };
    return join(parts.year, parts.month, parts.day) + "_" + join(parts.hour, parts.minute, parts.second);
}

void BookController::TakeScreenshot(const std::string& aFolder, std::string aFileName, bool aDisableUI) {
    // Without a book that plays or is paused nothing happens, and neither event follows.
    if (!mBook || (!mBook->IsPlaying() && !mBook->IsPaused())) return;
    if (aDisableUI) ShowUserInterface(false);
    if (aFileName.empty()) aFileName = "Screenshot_" + GetTimeStamp(Clock::GetNow()) + ".jpg";
    StartRoutine(Capture(FindFreePath(aFolder, aFileName), aDisableUI));
}

void BookController::SavePainting() {
    TakeScreenshot("My Paintings", "Painting_" + GetTimeStamp(Clock::GetNow()) + ".jpg", true);
}

Routine BookController::Capture(std::string aPath, bool aDisableUI) {
    EventTakeScreenshot(aDisableUI);
    co_await EndOfFrame();
    const auto picture = Screen::Read();
    // This comes before the check of the picture, so that a failed reading doesn't leave the
    // interface hidden.
    if (aDisableUI) ShowUserInterface(true);
    if (!picture) {
        OnScreenshotTaken(false, "");
        co_return;
    }
    // The callback keeps its own copy of the path, since the routine and its parameter may be gone
    // when the saving ends.
    Pictures::Save(*this, picture, aPath, [this, aPath](bool isSaved) { OnScreenshotTaken(isSaved, aPath); });
}

void BookController::OnScreenshotTaken(bool aSuccess, const std::string& aPath) {
    if (!aSuccess) {
        Log::Note("BookController: error while taking screenshot!", "");
        return EventScreenshotFailed();
    }
    Log::Note("BookController: screenshot taken! Path: " + aPath, "");
    EventScreenshotTaken(aPath);
}
