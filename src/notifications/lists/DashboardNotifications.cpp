#include "notifications/LinkTargets.h"
#include "notifications/NotificationList.h"
#include "notifications/lists/NotificationRows.h"
#include "scene/ComponentType.h"
#include "screens/framework/queries/QueryType.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

namespace Query {

constexpr int dashboardRows = 4;

std::shared_ptr<ScreenModel::Notifications> NotificationsOwn() {
    return GetNotifications(Users::GetActive(), dashboardRows, false);
}
REGISTER_QUERY(NotificationsOwn, ScreenModel::Notification);

std::shared_ptr<ScreenModel::Notifications> NotificationsChild() {
    return GetNotifications(DashboardChild::GetTarget(), dashboardRows, false);
}
REGISTER_QUERY(NotificationsChild, ScreenModel::Notification);

}  // namespace Query

// The messages of one of the two queries above. Of their links, only books are opened.
class DashboardNotifications : public NotificationRows {
public:
    std::string query;

    void Describe(Fields& f) override {
        NotificationRows::Describe(f);
        f("query", query);
    }

protected:
    Record<Model::User> GetOwner() const override {
        return query == "NotificationsChild" ? DashboardChild::GetTarget() : Users::GetActive();
    }
    void OpenLink(const std::string& link) const override { LinkTargets::OpenBook(link); }
};
REGISTER_COMPONENT(DashboardNotifications);
