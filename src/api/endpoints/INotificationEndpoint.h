/*
 * Declares reading, sending and marking of notifications.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/children/Notification.h"

// Not an Endpoint, since its callback needs both the language and the user. Sending one
// notification comes from ISendEndpoint as SendData.
class INotificationEndpoint : public ISendEndpoint<Model::Notification> {
public:
    using Callback =
        std::function<void(Records<Model::Notification>, Translations::Lang, const std::string& userId)>;

    // The callback runs once for the account and once for each of its children.
    virtual void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) = 0;
    // Takes no language, unlike GetItems, so one answer stands for all languages.
    virtual void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback) = 0;
    virtual void ReadNotifications(std::function<void()> callback, ErrorMessage errorCallback,
                                   const std::vector<std::string>& notificationIds,
                                   const std::string& userId) = 0;
};
