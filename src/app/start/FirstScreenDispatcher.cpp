/*
 * Routes the user to the language choice, a pending link, the profile selection or the login.
 * Loading the screen only sets a flag, and the next frame does the routing. The login state is
 * static, so it can be set before a dispatcher exists; when it is unknown, the user provider is
 * asked first.
 */
#include "app/start/FirstScreenDispatcher.h"

#include "app/links/ProcessDeeplinkManager.h"
#include "app/profiles/ProfileSelectorScript.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/BookRatingAPIManager.h"
#include "session/Restrictions.h"
#include "ui_kit/forms/PhoneInput.h"

REGISTER_COMPONENT(FirstScreenDispatcher);

void FirstScreenDispatcher::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("OnPresenterScreenLoaded", &FirstScreenDispatcher::OnLoaded);
}

void FirstScreenDispatcher::SetFirstScreen(LoginState state) {
    // After an error with nothing known before, the value stays empty, and OpenFirstScreen then
    // leads to the login.
    if (state != LoginState::Error) isSignedIn = state == LoginState::LoggedIn;
}

void FirstScreenDispatcher::OpenFirstScreen() {
    BookRatingAPIManager::QueryBookRatings();
    if (ProcessDeeplinkManager::Instance &&
        ProcessDeeplinkManager::Instance->OpenPendingLink(OpenFirstScreen))
        return;
    // Comes before the login state, so these users reach the profile selector whether signed in or
    // not.
    if (!Restrictions::IsUserDataModifiable()) {
        ProfileSelectorScript::ProcessNextScreen(ProfileSelectorScript::ScreenOrder::TestLauncher);
    } else if (isSignedIn.value_or(false)) {
        ProfileSelectorScript::ProcessLoggedInFirstScreen();
    } else {
        PresenterNavigator::OpenScreen("Login");
    }
}

void FirstScreenDispatcher::OnCreate() { PhoneInput::defaultCountryCode = "CN"; }

void FirstScreenDispatcher::OnFrame() {
    // Clears the flag, so one loading of the screen routes once.
    if (!std::exchange(mIsDue, false)) return;
    // With no stored number the default of 1 makes this a first opening.
    if (Preferences::GetNumber(firstTimePreference, 1) == 1) {
        LogInfo("First Time Opening");
        return PresenterNavigator::OpenScreen("LanguageSelectorScreen");
    }
    LogInfo("NOT First Time Opening");
    if (isSignedIn.has_value()) return OpenFirstScreen();
    // The callback uses static members only, so it doesn't depend on this component still being
    // there.
    LocalData::userProvider().IsLoggedIn([](LoginState state) {
        LogInfo("OnLoginStateChanged");
        SetFirstScreen(state);
        OpenFirstScreen();
    });
}
