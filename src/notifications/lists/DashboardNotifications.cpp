#include "notifications/LinkTargets.h"
#include "notifications/NotificationList.h"
#include "notifications/lists/NotificationRows.h"
#include "scene/ComponentType.h"
#include "screens/framework/lists/TextListPresenter.h"
#include "screens/framework/navigation/PresenterScreen.h"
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

    // Opening the dashboard anew would fetch its figures again, and move the list from under the finger.
    void Reload(PresenterScreen& screen) const override {
        PresenterSourceManager::RunQuery(query);
        PresenterSourceManager::RunQuery("LibraryData");  // the number on the bell
        screen.UIRefresh();
    }
};
REGISTER_COMPONENT(DashboardNotifications);

// Their rows, at the end of a long page: filler rows get no room, and the page stays where it is.
class DashboardNotificationList : public TextListPresenter {
protected:
    int PrepareRows(const UIModel::Items&) override {
        std::erase_if(listItems, [](const auto& row) {
            return static_cast<const ScreenModel::Notification&>(*row).isPlaceholder;
        });
        mSelf = this;
        return TextListPresenter::PrepareRows(listItems);
    }
    Ref<RecyclingListPresenter>& GetLastGenerated() const override { return mSelf; }

private:
    mutable Ref<RecyclingListPresenter> mSelf;
};
REGISTER_COMPONENT(DashboardNotificationList);
