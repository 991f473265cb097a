/*
 * Gathers the messages of one user and sends the mark of reading back to where each came from.
 * GetAll joins the app's own notices to the table's messages before one common sort. MarkRead
 * tells the two sorts apart by the prefix of the id.
 */
#include "notifications/Inbox.h"

#include <algorithm>

#include "data_model/providers/INotificationTable.h"
#include "local_db/LocalData.h"
#include "notifications/LocalNotifications.h"
#include "session/Users.h"

namespace {

Records<Model::Notification> SortNewestFirst(Records<Model::Notification> messages) {
    // Local times are turned to UTC first, so that times of both kinds compare rightly. The sort
    // is stable: at equal times the table's messages stay ahead of the app's notices.
    std::ranges::stable_sort(messages, std::greater(), [](const auto& message) {
        const DateTime& time = message->createdAt;
        return time.zone == DateTime::Zone::Local ? time.ToUtc() : time;
    });
    return messages;
}

}  // namespace

Records<Model::Notification> Inbox::GetFromServer(const std::string& userId) {
    return SortNewestFirst(LocalData::notificationTable().GetUserNotifications(userId));
}

Records<Model::Notification> Inbox::GetAll(const std::string& userId) {
    auto messages = LocalData::notificationTable().GetUserNotifications(userId);
    if (auto notice = LocalNotifications::GetNoChildNotification(userId)) messages.push_back(notice);
    if (auto notice = LocalNotifications::GetReadStreakNotification(userId)) messages.push_back(notice);
    return SortNewestFirst(std::move(messages));
}

void Inbox::MarkRead(const std::string& notificationId, const Record<Model::User>& owner) {
    if (notificationId.starts_with(LocalNotifications::noChildPrefix)) {
        LocalNotifications::ReadNoChildNotification(owner->GetId());
    } else if (notificationId.starts_with(LocalNotifications::readStreakPrefix)) {
        LocalNotifications::ReadReadStreakNotification(owner->GetId());
    } else if (Users::IsSame(owner, Users::GetLoggedIn())) {
        LocalData::notificationTable().Read(notificationId);
    } else {
        LocalData::notificationTable().ReadChild(notificationId, owner->GetId());
    }
}

Records<Model::AnalizedVoices> Inbox::GetRecordings(const std::string& userId) {
    return LocalData::analizedVoicesTable().SelectItems(
        [&](const Model::AnalizedVoices& recording) { return recording.userId == userId; });
}
