#pragma once

#include "screens/framework/navigation/PresenterScreen.h"
#include "session/ChosenLevels.h"

class StringPresenter;

// On the root of a screen whose books are chosen by level: opens the list of levels, and loads the screen
// anew with the one that was touched.
class LevelChooser : public Component {
public:
    void Describe(Fields& f) override;

    void SelectLevel(StringPresenter* levelId);
    void SelectorOpen();
    void SelectorClose();

protected:
    explicit LevelChooser(ChosenLevel& level) : mLevel(level) {}

    void OnCreate() override;
    void OnEnable() override { SelectorClose(); }

private:
    void OnShowLibrary(PresenterScreen::BeforeLoadState&) { mLevel.FollowUser(); }

    ChosenLevel& mLevel;
    Ref<SceneObject> mSelectorDropdown;  // a dropdown on tablets, a panel on phones
    Event<> mOnSelected;                 // before the screen is loaded
};

class LibraryLevels : public LevelChooser {
public:
    LibraryLevels() : LevelChooser(ChosenLevels::library) {}
};

class SearchLevels : public LevelChooser {
public:
    SearchLevels() : LevelChooser(ChosenLevels::search) {}
};
