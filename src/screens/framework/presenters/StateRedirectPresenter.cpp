/*
 * Opens a screen chosen by a bound number when its own screen is refreshed on opening. GetTarget
 * maps the number to a name, for UIRefreshDerived as for the name check in TellNames.
 */
#include "screens/framework/presenters/StateRedirectPresenter.h"

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"

REGISTER_COMPONENT(StateRedirectPresenter);

void StateRedirectPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("redirectSource", mSource)("redirectScreens", redirectScreens);
}

void StateRedirectPresenter::TellNames(NameCheck& check) const {
    for (int state = 0; state < std::ssize(redirectScreens); ++state) check.Screen(GetTarget(state));
}

void StateRedirectPresenter::UIRefreshDerived() {
    if (screen && screen->IsRenewing()) return;  // only an opening leads elsewhere
    const int state = GetPropertyValue<int>();
    const std::string target = GetTarget(state);
    LogInfo("Redirecting to: [" + std::to_string(state) + "]" + target);
    PresenterNavigator::OpenScreen(target);
}

// With "Home", "-" and "Shop", 0 gives "Home", while 1, 3 and -1 give the empty name.
std::string StateRedirectPresenter::GetTarget(int state) const {
    if (state < 0 || state >= std::ssize(redirectScreens)) return "";
    const std::string& name = redirectScreens[static_cast<std::size_t>(state)];
    return name == "-" ? "" : name;
}
