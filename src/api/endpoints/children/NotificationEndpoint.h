/*
 * Declares the endpoint for notifications, which are fetched in a given language for the account
 * and its children.
 */
#pragma once

#include "api/endpoints/INotificationEndpoint.h"

class NotificationEndpoint : public INotificationEndpoint {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) override;
    /* Answers at once with an empty value and sends no request. */
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }
    void ReadNotifications(std::function<void()> callback, ErrorMessage errorCallback,
                           const std::vector<std::string>& notificationIds,
                           const std::string& userId) override;
    void SendData(std::function<void()> callback, ErrorMessage errorCallback,
                  const Model::Notification& notification) override;
};
