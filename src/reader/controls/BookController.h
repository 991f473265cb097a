#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Geometry.h"
#include "scene/Component.h"
#include "scene/Template.h"

class Book;
class Button;
class GameOverlay;
class PageListItem;
class ScrollView;
class Toggle;

// Drives the open book from the controls around it: buttons, toggles, the list of pages, swipes and keys.
// The scene may leave out any of them. When it is hidden, the book is closed.
class BookController : public Component {
public:
    static inline Ref<BookController> Instance;

    void Describe(Fields& fields) override;

    virtual void LoadPage(int aIndex);
    virtual void OnPrevClicked();
    virtual void OnNextClicked();
    virtual void OnPauseClicked();
    virtual void OnResumeClicked();
    virtual void OnGoBackClicked();

    void ShowUserInterface(bool aShow);

    // Of the whole screen, without the controls if asked. It goes to the device's pictures, or on a computer
    // into a folder of the program's own, and never takes the place of an older one. Without a name it gets
    // one by the time.
    void TakeScreenshot(const std::string& aFolder, std::string aFileName, bool aDisableUI);
    static std::string GetTimeStamp(const DateTime& aTime);  // "202435_972": no part has leading zeros
    Event<bool> EventTakeScreenshot;
    Event<std::string> EventScreenshotTaken;  // with its path
    Event<> EventScreenshotFailed;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    virtual void OnBookDataLoaded();
    virtual void OnPageLoading(int aIndex);
    virtual void OnPageLoaded(int aIndex);

    // The paused controls, or those for reading.
    virtual void ShowControls(bool aIsPaused);
    virtual void HideIdleControls(bool aHasActivity);  // each frame
    virtual bool IsListening() const { return true; }  // to swipes and keys
    virtual bool IsCovered() const { return false; }   // by something that the reader can't put away

    Ref<Book> mBook;
    bool mUIEnabled = true;
    bool mIsPausedByReader = false;
    Ref<SceneObject> mControlsNormal;
    Ref<SceneObject> mControlsPaused;
    float mNormalControlHideDelay = 3;
    float mControlsHideTimer = 0;
    Ref<Button> mButtonPrev;
    Ref<Button> mButtonNext;
    Ref<Button> mButtonPause;
    std::vector<Ref<PageListItem>> mPageListItems;

private:
    void Init();
    void Reset();
    void ClearPageList();
    void ShowGameOverlay(bool aIsShown);

    void OnNarrationToggled(bool aValue);
    void OnHighlightToggled(bool aValue);
    void OnSyllableToggled(bool aValue);
    void ApplySettings();
    void SetToogleValues();

    void DetectSwipe();
    void HandleKeys();
    void OnMinimized(bool aIsMinimized);
    void HoldBook();

    // BookControllerScreenshots.cpp
    void SavePainting();
    Routine Capture(std::string aPath, bool aDisableUI);
    void OnScreenshotTaken(bool aSuccess, const std::string& aPath);

    Ref<Button> mButtonResume;
    Ref<Button> mButtonBackNormal;
    Ref<Button> mButtonBackPaused;
    Ref<Toggle> mToggleNarration;
    Ref<Toggle> mToggleHighlight;
    Ref<Toggle> mToggleSyllable;
    Ref<ScrollView> mPageListRect;
    Ref<SceneObject> mPageListItemRoot;
    Template mPageListItemPrefab;
    Ref<GameOverlay> mGameOverlay;
    bool mScaleOverlay = true;

    Vec2 mLastMousePos;
    bool mIsTouching = false;
    Vec2 mSwipeStart;
    float mMinSwipeDistance = 30;  // pixels
    bool mIsMinimized = false;
};
