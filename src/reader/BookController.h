#pragma once

#include <string>

#include "base/DateTime.h"
#include "scene/Component.h"

class CanvasGroup;
class ColoringBookOverlay;

// What stands around the open book: its controls, the tools of a page to colour, and pictures of the screen
// to keep.
class BookController : public Component {
public:
    static inline Ref<BookController> Instance;

    void Describe(Fields& fields) override;

    void ShowUserInterface(bool aIsShown);

    // Of the whole screen, without the controls if asked. It goes to the device's pictures, or on a computer
    // into a folder of the program's own, and never takes the place of an older one. Without a name it gets
    // one by the time.
    void TakeScreenshot(const std::string& aFolder, std::string aFileName, bool aDisableUI);
    static std::string GetTimeStamp(const DateTime& aTime);  // "202435_972": no part has leading zeros
    Event<bool> EventTakeScreenshot;
    Event<std::string> EventScreenshotTaken;  // with its path

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void SavePainting();
    Routine Capture(std::string aPath, bool aDisableUI);

    void OnPageLoading(int);
    void OnPageLoaded(int);
    void ShowTools(bool aIsShown);
    void OnMinimized(bool aIsMinimized);
    void FollowProgram();

    Ref<CanvasGroup> mControls;
    Ref<ColoringBookOverlay> mColoringBookOverlay;
    bool mIsMinimized = false;
    bool mHasPausedBook = false;
};
