/*
 * Keeps the choice of whose messages are shown in one static record, which the queries read
 * through GetCurrentUser. Choosing a person and resetting both go through Show, which stores the
 * choice before the list is sent to its top.
 */
#include "notifications/lists/NotificationCenterScreen.h"

#include <algorithm>

#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "notifications/LinkTargets.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/Users.h"

REGISTER_COMPONENT(NotificationCenterScreen);

void NotificationCenterScreen::Describe(Fields& f) {
    NotificationRows::Describe(f);
    f.Operation("SetUserFromPresenter", &NotificationCenterScreen::SetUserFromPresenter);
    f.Operation("ResetUser", &NotificationCenterScreen::ResetUser);
    f.Operation("OpenBackScreen", &NotificationCenterScreen::OpenBackScreen);
}

// The stored choice is checked against the present children at each call. One that was left by
// another grown-up, or a child who is gone, thus falls back to the active user without having to
// be cleared.
Record<Model::User> NotificationCenterScreen::GetCurrentUser() {
    const auto active = Users::GetActive();
    const auto isChosen = [](const auto& child) { return Users::IsSame(child, currentUser); };
    return Query::UserIsTeacherOrParent(active) && std::ranges::any_of(Users::GetChildren(), isChosen)
               ? currentUser
               : active;
}

void NotificationCenterScreen::SetUserFromPresenter(const StringPresenter* idPresenter) {
    const std::string id = idPresenter ? idPresenter->GetValue() : "";
    // An empty id leaves the choice as it was; it doesn't reset it.
    if (!id.empty()) Show(LocalData::userProvider().GetUser(id));
}

void NotificationCenterScreen::Show(Record<Model::User> user) {
    SetUser(std::move(user));
    GetObject().Send("ScrollToTop");
}

void NotificationCenterScreen::OpenBackScreen() {
    PresenterNavigator::OpenBackScreen(PresenterNavigator::Names{"Dashboard", "Library"}, "Dashboard");
}

void NotificationCenterScreen::OpenLink(const std::string& link) const { LinkTargets::Open(link); }

void NotificationCenterScreen::Reload(PresenterScreen& screen) const {
    screen.OpenTab(screen.GetActiveTab());
}
