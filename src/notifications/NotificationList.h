#pragma once

#include "data_model/users/User.h"
#include "screens/models/notifications/Notification.h"

namespace Query {

// A row for each unread message, the newest first, and empty ones up to `fillup` unless there is no message.
// The additional data are each row's picture and kind.
std::shared_ptr<ScreenModel::Notifications> GetNotifications(const Record<Model::User>& user, int fillup,
                                                             bool getAdditionaldata);

}  // namespace Query
