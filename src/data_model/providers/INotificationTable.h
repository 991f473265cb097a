#pragma once

#include "data_model/children/Notification.h"
#include "data_model/providers/IDataProvider.h"

// Messages for the account and each of its children.
class INotificationTable {
public:
    virtual ~INotificationTable() = default;

    virtual Records<Model::Notification> GetUserNotifications(const std::string& userId) const = 0;  // unread
    virtual Records<Model::Notification> SelectItems(const Predicate<Model::Notification>& predicate,
                                                     const Order<Model::Notification>& order = {}) const = 0;

    // The account, or one of its children, has seen a message.
    virtual void Read(const std::string& notificationId) = 0;
    virtual void ReadChild(const std::string& notificationId, const std::string& childId) = 0;
    virtual void SendNotification(Model::Notification notification) = 0;
};
