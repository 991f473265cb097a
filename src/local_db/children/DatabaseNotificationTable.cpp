/*
 * Keeps the server's messages by language and fetches them in steps: first the date of the latest
 * update, then, if that is newer, the lists. In the other direction it keeps marks of what was
 * seen and messages made here until the server takes them. A mark hides its message at once in
 * GetUserNotifications; when the server has taken it, the mark and the message go together. Marks
 * taken while a list is on its way are remembered, so that the list does not bring their messages
 * back.
 */
#include "local_db/children/DatabaseNotificationTable.h"

#include "api/engine/AccountHandler.h"
#include "base/Clock.h"
#include "local_db/kinds/Lookups.h"

// Looking up

DatabaseNotificationTable::Notifications DatabaseNotificationTable::GetUserNotifications(
    const std::string& userId) const {
    return GetUserNotifications(userId, Lookups::ChooseLanguage(mSettings, database.mElements));
}

DatabaseNotificationTable::Notifications DatabaseNotificationTable::GetUserNotifications(
    const std::string& userId, Lang language) const {
    const auto& lists = database.mElements;
    auto list = lists.find(language);
    if (list == lists.end()) list = lists.begin();  // better in another language than not at all
    if (list == lists.end()) return {};
    const auto seen = database.mNotificationIds.find(userId);
    Notifications unread;
    for (const auto& item : list->second) {
        // A message counts as seen from the moment ReadChild stores the mark, before the server
        // knows of it.
        const bool isSeen = seen != database.mNotificationIds.end() &&
                            std::ranges::find(seen->second, item->GetId()) != seen->second.end();
        if (item->userId == userId && !item->read && !isSeen) unread.push_back(item);
    }
    return unread;
}

// Unlike GetUserNotifications, this leaves out neither other users nor messages already seen; that
// is up to the predicate. Without one, the whole list is taken.
DatabaseNotificationTable::Notifications DatabaseNotificationTable::SelectItems(
    const Predicate<Model::Notification>& predicate, const Order<Model::Notification>& order) const {
    const auto list = database.mElements.find(Lookups::ChooseLanguage(mSettings, database.mElements));
    Notifications found;
    if (list != database.mElements.end()) {
        std::ranges::copy_if(list->second, std::back_inserter(found),
                             [&](const auto& item) { return !predicate || predicate(*item); });
    }
    return Lookups::Sort(std::move(found), order);
}

// From the server

void DatabaseNotificationTable::AskServer() {
    // The language is fixed here for both requests, so the date and the lists belong together even
    // if the setting changes between them. DataStored deals with such a change.
    const Lang language = mSettings.Settings().language;
    mState.UpdateCheckRequested();
    mEndpoint.GetLatestUpdate(
        WhileAlive([=, this](std::optional<DateTime> date) { SetLatestUpdate(date, language); }),
        GetErrorCallback());
}

void DatabaseNotificationTable::SetLatestUpdate(std::optional<DateTime> date, Lang language) {
    mState.LatestUpdateArrived(date, language);
    if (!mState.NeedsUpdate()) return SendOneTimeNotification(TableState::Downloaded);
    mState.UpdateRequestSent();
    // Only marks that the server takes from now on can be lacking in the answer, so the earlier
    // ones are dropped just before the request.
    mReadMeanwhile.clear();
    mEndpoint.GetItems(
        WhileAlive([this](const Notifications& items, Lang itemsLanguage, const std::string& userId) {
            const std::string key = std::string(Translations::GetName(itemsLanguage)) + " " + userId;
            UserDataArrived(key, [=, this] { SetData(items, itemsLanguage, userId); });
        }),
        GetUserErrorCallback(), language);
}

void DatabaseNotificationTable::SetData(const Notifications& items, Lang language,
                                        const std::string& userId) {
    mStoredLanguage = language;
    Notifications& list = database.mElements[language];
    // Only the list of this language is touched. Messages of other users with permission stay,
    // while those of users without it go.
    std::erase_if(list, [&](const auto& item) {
        return item->userId == userId || !mUsers.IsUserHavePermission(item->GetUserId());
    });
    // If the server was told of a message after the request, its list may still have it as unread,
    // so it is left out here.
    std::ranges::copy_if(items, std::back_inserter(list), [this](const auto& item) {
        return std::ranges::count(mReadMeanwhile, item->GetId()) == 0;
    });
}

// The language may have been changed meanwhile.
void DatabaseNotificationTable::DataStored() {
    // If the setting has changed, the stored list is in the wrong language, and another refresh
    // starts instead of the usual end of this one.
    if (mStoredLanguage != mSettings.Settings().language) return ForceRefresh();
    DatabaseRemoteTable::DataStored();
}

void DatabaseNotificationTable::OnErrorRecived(Model::ErrorCode code) {
    // A mark that the server refuses would be refused each time, unless only the tokens are too old.
    if (AccountHandler::IsRefusal() && code != Model::ErrorCode::Unauthorized)
        database.mNotificationIds.clear();
    DatabaseRemoteTable::OnErrorRecived(code);
}

// To the server

bool DatabaseNotificationTable::HasUnsentData() const {
    const auto& marks = database.mNotificationIds;
    // A user's entry stays in the map when its marks have been taken, so the lists are tested and
    // not the map.
    return !database.mNotificationsNotSent.empty() ||
           std::any_of(marks.begin(), marks.end(), [](const auto& mark) { return !mark.second.empty(); });
}

void DatabaseNotificationTable::Read(const std::string& notificationId) {
    // The account's own messages are marked under its own id. With nobody logged in, nothing is
    // marked.
    if (const auto account = mUsers.GetLoggedInUser()) ReadChild(notificationId, account->GetId());
}

void DatabaseNotificationTable::ReadChild(const std::string& notificationId, const std::string& childId) {
    LoadFromDisk();
    database.mNotificationIds[childId].push_back(notificationId);
    SaveSoon();
    // This sends the other marks and messages that still wait too, not just the new mark.
    SendIfNeeded();
}

void DatabaseNotificationTable::SendNotification(Model::Notification notification) {
    LoadFromDisk();
    // Whatever time the caller has set is replaced.
    notification.createdAt = Clock::GetNow();
    database.mNotificationsNotSent.push_back(
        std::make_shared<const Model::Notification>(std::move(notification)));
    SaveSoon();
    // Send takes a reference, and an answer that comes at once erases the element from the queue.
    // The copy keeps the record alive until then.
    Send(Record<Model::Notification>(database.mNotificationsNotSent.back()));
}

void DatabaseNotificationTable::SendIfNeeded() {
    // Answers, which may come at once, change the lists.
    const auto marks = database.mNotificationIds;
    for (const auto& [userId, ids] : marks) {
        // Marks of a user without permission stay stored and go out when the user has it again.
        if (ids.empty() || !mUsers.IsUserHavePermission(userId)) continue;
        const auto onTaken = [this, userId = userId, ids = ids] { OnNotificationReadReturned(userId, ids); };
        mEndpoint.ReadNotifications(WhileAlive(onTaken), GetErrorCallback(), ids, userId);
    }
    for (const auto& notification : Notifications(database.mNotificationsNotSent)) {
        if (mUsers.IsUserHavePermission(notification->GetUserId())) Send(notification);
    }
}

// Others may have been seen since it was told of these.
void DatabaseNotificationTable::OnNotificationReadReturned(const std::string& userId, const Ids& ids) {
    mReadMeanwhile.insert(mReadMeanwhile.end(), ids.begin(), ids.end());
    const auto isTaken = [&](const std::string& id) { return std::ranges::count(ids, id) > 0; };
    const auto marks = database.mNotificationIds.find(userId);
    // Only the ids of that request go. If 7 and 8 were told and 9 was read since, 9 stays for the
    // next time.
    if (marks != database.mNotificationIds.end()) std::erase_if(marks->second, isTaken);
    // With its mark gone, a message would show as unread again, so it leaves the lists of all
    // languages.
    for (auto& [language, list] : database.mElements)
        std::erase_if(list, [&](const auto& item) { return isTaken(item->GetId()); });
}

void DatabaseNotificationTable::Send(const Record<Model::Notification>& notification) {
    mEndpoint.SendData(
        WhileAlive([this, notification] { std::erase(database.mNotificationsNotSent, notification); }),
        GetErrorCallback(), *notification);
}
