/*
 * Guards the screen for adding children and leads back to a screen named beforehand. Openers store
 * a screen and a tab; ApplyRedirect copies them into the form, while BerforePageLoad goes there
 * straight away if the account may not be changed. Both values are shared by all instances and
 * last until they are set again.
 */
#include "app/registration/AddChild.h"

#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Restrictions.h"

REGISTER_COMPONENT(AddChild);

namespace {

std::string redirectToScreen;
int redirectToScreenTab = -1;

bool IsAndroidOrIOS() {
    const Device::Platform platform = Device::Get().platform;
    return platform == Device::Platform::Android || platform == Device::Platform::IOS;
}

}  // namespace

void AddChild::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("SetRedirectScreen", &AddChild::OnSetScreen);
    f.Operation("SetRedirectScreenTab", &AddChild::OnSetTab);
    f.Operation("SetRedirectScreenNotOnAndroidIOS", &AddChild::SetRedirectScreenNotOnAndroidIOS);
    f.Operation("SetRedirectScreenTabNotOnAndroidIOS", &AddChild::SetRedirectScreenTabNotOnAndroidIOS);
    f.Operation("ApplyRedirect", &AddChild::ApplyRedirect);
}

void AddChild::SetRedirectScreen(const std::string& screen) { redirectToScreen = screen; }

void AddChild::SetRedirectScreenTab(int tab) { redirectToScreenTab = tab; }

void AddChild::SetRedirectScreenNotOnAndroidIOS(const std::string& screen) {
    // On Android and iOS the earlier target stays in place, so a plain SetRedirectScreen before
    // this one names the screen for those two.
    if (!IsAndroidOrIOS()) SetRedirectScreen(screen);
}

void AddChild::SetRedirectScreenTabNotOnAndroidIOS(int tab) {
    if (!IsAndroidOrIOS()) SetRedirectScreenTab(tab);
}

void AddChild::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &AddChild::BerforePageLoad);
}

void AddChild::BerforePageLoad(PresenterScreen::BeforeLoadState& state) {
    if (Restrictions::IsUserDataModifiable()) return;
    // The fallback is stored, so a later ApplyRedirect leads there too.
    if (redirectToScreen.empty()) redirectToScreen = "ProfileSelector";
    state.redirected = true;
    PresenterNavigator::OpenScreen(redirectToScreen, nullptr, redirectToScreenTab);
}

void AddChild::ApplyRedirect(SubmitController* submit) {
    if (!submit || redirectToScreen.empty()) return;
    submit->screen = redirectToScreen;
    // -1 means that no tab was named, and the form keeps its own.
    if (redirectToScreenTab != -1) submit->activeTabIndex = redirectToScreenTab;
}
