/*
 * Prepares each opening of the dashboard and carries out what its buttons ask for. Before the
 * screen loads, OnOpenDashboard settles which tab the user may see, sends the opening elsewhere if
 * that differs, makes sure a child is chosen and starts the load of the report on that tab. The
 * chosen child is kept in DashboardChild::current, which the buttons' methods write as well.
 */
#include "dashboard/screen/Dashboard.h"

#include "base/Logging.h"
#include "dashboard/statistics/DashboardStatLoader.h"
#include "data_model/providers/IUserProvider.h"
#include "library/home/LibraryScroller.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/DashboardChild.h"
#include "session/Restrictions.h"
#include "session/Users.h"

REGISTER_COMPONENT(Dashboard);

namespace {

// The screen remembers its tab, but whoever comes next may not be allowed there.
int FindAllowedTab(int tab) {
    const auto user = Users::GetActive();
    // The order of the two checks matters: a refused Family becomes Profile, which the next check
    // tests in turn, so that one call can go from Family to Settings.
    if (tab == Dashboard::Family && !Query::UserIsTeacherOrParent(user)) tab = Dashboard::Profile;
    if (tab == Dashboard::Profile && !(user && Restrictions::IsUserDataAvailable()))
        tab = Dashboard::Settings;
    return tab;
}

bool ShowsReport(int tab) {
    return tab == Dashboard::Family || (tab == Dashboard::Profile && Users::GetActiveChild());
}

}  // namespace

void Dashboard::Describe(Fields& f) {
    Component::Describe(f);
    f("onEnteredFromLibrary", onEnteredFromLibrary);
    f.Operation("SetCurrentChild", &Dashboard::SetCurrentChildFrom)
        .Operation("OnLogout", &Dashboard::OnLogout);
}

void Dashboard::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &Dashboard::OnOpenDashboard);
}

void Dashboard::SetCurrentChildFrom(StringPresenter* idPresenter) {
    if (!idPresenter) return;
    LogInfo("Setting current child to id: " + idPresenter->GetValue());
    SetCurrentChild(idPresenter->GetValue());
}

void Dashboard::SetCurrentChild(const std::string& userId) {
    if (userId.empty()) return;
    if (auto child = Users::AsChild(LocalData::userProvider().GetUser(userId)))
        DashboardChild::current = child;
}

void Dashboard::OnLogout() {
    DashboardChild::current = nullptr;
    LocalData::userProvider().LogOut();
    LibraryScroller::StartAtTop();
}

void Dashboard::OnOpenDashboard(PresenterScreen::BeforeLoadState& state) {
    PresenterScreen* screen = PresenterNavigator::GetPresenterScreen(screenName);
    if (state.screenName != screenName || !screen) return;

    // A tab of -1 means that no particular one was asked for, so the screen's own current tab is
    // taken.
    const int tab = state.screenTab == -1 ? screen->currentTab : state.screenTab;
    // FindAllowedTab leaves its own results unchanged, so an opening with the allowed tab passes
    // this check and isn't redirected again.
    if (const int allowed = FindAllowedTab(tab); allowed != tab) {
        state.redirected = true;
        return screen->OpenTab(allowed);
    }
    // The first child stays the chosen one when the order of the children changes.
    if (!DashboardChild::current || !Users::GetActiveChild())
        DashboardChild::current = DashboardChild::GetTarget();

    const PresenterScreen* before = PresenterNavigator::GetActivePresenterScreen();
    if (before && before->GetName() == "Library") onEnteredFromLibrary();

    // The tab is also the index of its panel, so it must lie within presenterTabs before it is
    // used below.
    if (!ShowsReport(tab) || tab >= std::ssize(screen->presenterTabs)) return;
    const SceneObject& panel = screen->presenterTabs[static_cast<std::size_t>(tab)]->GetObject();
    if (auto* loader = panel.GetBelow<DashboardStatLoader>()) loader->StartLoad();
}
