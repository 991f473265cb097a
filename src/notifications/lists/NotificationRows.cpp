/*
 * Answers the taps on the rows of a message list. Whose messages they are, how a link is opened
 * and how the list is renewed is left to the derived class.
 */
#include "notifications/lists/NotificationRows.h"

#include "notifications/Inbox.h"
#include "notifications/LinkTargets.h"
#include "notifications/LocalNotifications.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/Users.h"

void NotificationRows::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("OpenNotification", &NotificationRows::OpenNotification);
    f.Operation("OpenNotice", &NotificationRows::OpenNotice);
    f.Operation("OnDeleteNotification", &NotificationRows::OnDeleteNotification);
}

void NotificationRows::OpenNotification(const StringPresenter* linkPresenter) {
    if (linkPresenter) OpenLink(linkPresenter->GetValue());
}

void NotificationRows::OpenNotice(const StringPresenter* idPresenter) {
    const std::string id = idPresenter ? idPresenter->GetValue() : "";
    // Only the beginning of the id is compared, so whatever follows the prefix doesn't matter. A
    // streak notice does nothing without an active child, and neither does an id with another
    // beginning.
    if (id.starts_with(LocalNotifications::noChildPrefix)) {
        LinkTargets::OpenAddChild();
    } else if (id.starts_with(LocalNotifications::readStreakPrefix) && Users::GetActiveChild()) {
        PresenterNavigator::OpenScreen("Library");
    }
}

void NotificationRows::OnDeleteNotification(const StringPresenter* idPresenter) {
    const std::string id = idPresenter ? idPresenter->GetValue() : "";
    const auto owner = GetOwner();
    if (id.empty() || !owner) return;
    // The mark has to come before the reload, which fetches the rows again. Without an active
    // screen the message is still marked.
    Inbox::MarkRead(id, owner);
    if (PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen()) Reload(*screen);
}
