/*
 * Describes the file that holds the messages with what still has to go to the server, and the
 * table that works on it. Look-ups read the file's lists directly; a refresh runs from AskServer
 * through SetLatestUpdate and SetData to DataStored. The calls that mark or send change the file
 * first and then try the server, so what it does not take can be sent later.
 */
#pragma once

#include "api/endpoints/INotificationEndpoint.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "data_model/providers/INotificationTable.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/kinds/DatabaseRemoteTable.h"

struct NotificationFile : TableFile {
    OrderedMap<Translations::Lang, Records<Model::Notification>> mElements;  // of all users
    OrderedMap<std::string, std::vector<std::string>> mNotificationIds;  // by user: seen, still to be told
    Records<Model::Notification> mNotificationsNotSent;                  // made on this device

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements)("mNotificationIds", mNotificationIds);
        f("mNotificationsNotSent", mNotificationsNotSent);
    }
};

// The server's messages for the account and its children, and what it is told of them.
class DatabaseNotificationTable : public DatabaseTableOf<NotificationFile, DatabaseRemoteTable>,
                                  public INotificationTable {
public:
    using Lang = Translations::Lang;
    using Notifications = Records<Model::Notification>;

    // The endpoint, the settings and the users are kept as references and have to outlive the
    // table.
    DatabaseNotificationTable(INotificationEndpoint& endpoint, Name name,
                              const IAppSettingsDatabase& settings, const IUserProvider& users)
        : DatabaseTableOf(std::move(name)), mEndpoint(endpoint), mSettings(settings), mUsers(users) {}

    Notifications GetUserNotifications(const std::string& userId) const override;
    // If there is no list in this language, the first one there is serves instead.
    Notifications GetUserNotifications(const std::string& userId, Lang language) const;
    Notifications SelectItems(const Predicate<Model::Notification>& predicate,
                              const Order<Model::Notification>& order = {}) const override;

    void Read(const std::string& notificationId) override;
    void ReadChild(const std::string& notificationId, const std::string& childId) override;
    void SendNotification(Model::Notification notification) override;
    // Tries again what the server has not taken yet, passing over users without permission.
    void SendIfNeeded();

private:
    using Ids = std::vector<std::string>;

    void AskServer() override;
    void SetLatestUpdate(std::optional<DateTime> date, Lang language);
    void SetData(const Notifications& items, Lang language, const std::string& userId);
    bool HasUnsentData() const override;
    void DataStored() override;
    void OnErrorRecived(Model::ErrorCode code) override;

    // `ids` are those that were told in that request, which may be fewer than the marks kept by
    // now.
    void OnNotificationReadReturned(const std::string& userId, const Ids& ids);
    void Send(const Record<Model::Notification>& notification);

    INotificationEndpoint& mEndpoint;
    const IAppSettingsDatabase& mSettings;
    const IUserProvider& mUsers;
    // The language of the list that came last, which DataStored compares with the setting.
    Lang mStoredLanguage = Translations::defaultLanguage;
    Ids mReadMeanwhile;  // told to the server since it was asked for the lists, which may lack that
};
