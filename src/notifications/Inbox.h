#pragma once

#include "data_model/children/AnalizedVoices.h"
#include "data_model/children/Notification.h"
#include "data_model/users/User.h"

// The unread messages of one person, the newest first.
namespace Inbox {

Records<Model::Notification> GetFromServer(const std::string& userId);
Records<Model::Notification> GetAll(const std::string& userId);  // with the app's own notices

void MarkRead(const std::string& notificationId, const Record<Model::User>& owner);

// The scored recordings that their messages can tell of.
Records<Model::AnalizedVoices> GetRecordings(const std::string& userId);

}  // namespace Inbox
