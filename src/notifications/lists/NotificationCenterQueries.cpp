/*
 * Supplies the screen of messages with its rows, and with the people whose messages can be chosen
 * there. Both queries ask the screen for the current user, so the profile marked as active and the
 * rows belong to the same person.
 */
#include <algorithm>

#include "base/Culture.h"
#include "notifications/NotificationList.h"
#include "notifications/lists/NotificationCenterScreen.h"
#include "screens/framework/queries/QueryType.h"
#include "session/UserModels.h"
#include "session/Users.h"

namespace {

Records<Model::User> GetActiveAndChildren() {
    Records<Model::User> people{Users::GetActive()};
    if (!Query::UserIsTeacherOrParent(people.front())) return people;
    auto children = Users::GetChildren();
    // The comparison asks for more than zero, so the children stand in descending order of their
    // names. The active user isn't sorted with them and keeps the first place.
    std::ranges::stable_sort(children, [](const auto& a, const auto& b) {
        return Culture::Compare(a->GetName(), b->GetName()) > 0;
    });
    people.insert(people.end(), children.begin(), children.end());
    return people;
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::Notifications> NotificationCenterNotifications() {
    return GetNotifications(NotificationCenterScreen::GetCurrentUser(), 0, true);
}
REGISTER_QUERY(NotificationCenterNotifications, ScreenModel::Notification);

std::shared_ptr<ScreenModel::NotificationCenterProfiles> NotificationCenterProfiles() {
    auto model = std::make_shared<ScreenModel::NotificationCenterProfiles>();
    const auto current = NotificationCenterScreen::GetCurrentUser();
    if (!current) return model;
    bool followsInactive = false;
    for (const auto& person : GetActiveAndChildren()) {
        const auto profile = CreateProfileFromUser(person);
        profile->active = Users::IsSame(person, current);
        // A delimiter needs two inactive neighbours: of four people with the second one active,
        // only the fourth gets it.
        profile->hasDelimeter = followsInactive && !profile->active;
        followsInactive = !profile->active;
        model->items.push_back(profile);
    }
    model->onlyMainProfile = model->items.size() <= 1;
    return model;
}
REGISTER_QUERY(NotificationCenterProfiles, ScreenModel::Profile);

}  // namespace Query
