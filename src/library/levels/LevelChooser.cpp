/*
 * Turns a touch on a level into a stored choice and a fresh load of the screen. The two registered
 * types share all of this code and differ only in the choice that they hold by reference, so the
 * library and the search each remember their own level.
 */
#include "library/levels/LevelChooser.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"

REGISTER_COMPONENT(LibraryLevels);
REGISTER_COMPONENT(SearchLevels);

void LevelChooser::Describe(Fields& f) {
    Component::Describe(f);
    f("selectorDropdown", mSelectorDropdown)("onSelected", mOnSelected);
    f.Operation("SelectLevel", &LevelChooser::SelectLevel);
    f.Operation("SelectorOpen", &LevelChooser::SelectorOpen)
        .Operation("SelectorClose", &LevelChooser::SelectorClose);
}

void LevelChooser::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &LevelChooser::OnShowLibrary);
}

void LevelChooser::SelectLevel(StringPresenter* levelId) {
    if (!levelId) return;
    // The level is stored first, because the listeners of mOnSelected and the queries of the load
    // that follows may read it.
    mLevel.Set(levelId->GetValue());
    SelectorClose();
    mOnSelected();
    // The name of this component doubles as the name of the screen to open, so the two have to
    // match.
    PresenterNavigator::OpenScreen(GetName());
}

void LevelChooser::SelectorOpen() {
    if (mSelectorDropdown) mSelectorDropdown->SetActive(true);
}

void LevelChooser::SelectorClose() {
    if (mSelectorDropdown) mSelectorDropdown->SetActive(false);
}
