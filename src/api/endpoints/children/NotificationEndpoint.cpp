/*
 * Fetches the notifications of the account and its children in one language, sends the ids of
 * those that were read, and posts new ones. GetItems sends a separate request for each user
 * through Fetch, so its callback can run several times, with the language and the user that the
 * list belongs to. GetNotificationsPath chooses the address for both fetching and reading, so the
 * account and a child are told apart in one place.
 */
#include "api/endpoints/children/NotificationEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/engine/AccountHandler.h"
#include "api/engine/ReadAnswer.h"

namespace {

struct Parameters {
    std::vector<std::string> notificationIds;
    void Describe(Fields& f) { f("notificationIds", notificationIds); }
};

// The account's own notifications have an address without a user.
std::string GetNotificationsPath(const std::string& userId) {
    // For the account "7" this gives "notifications" for "7" and "child/9/notifications" for "9".
    // Without an account no id is equal to it, and the address of a child is used.
    return userId == AccountHandler::GetApiAccountId() ? "notifications"
                                                       : "child/" + userId + "/notifications";
}

void Fetch(const INotificationEndpoint::Callback& callback, const ErrorMessage& errorCallback,
           Translations::Lang language, const std::string& userId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = GetNotificationsPath(userId);
        request.query = std::string(APIRequest::LANGUEGEQUERY) + "=" + std::string(GetName(language));
        // The answer comes after Fetch has returned, so language and userId are copied into the
        // function.
        request.apiCallback = [callback, language, userId](const std::string& answer) {
            auto notifications = ReadAnswer::AsList<Model::Notification>(answer);
            ReadAnswer::LeaveOutWithoutId(notifications);
            for (Model::Notification& notification : notifications) notification.userId = userId;
            callback(Share(std::move(notifications)), language, userId);
        };
    });
}

}  // namespace

void NotificationEndpoint::GetItems(Callback callback, ErrorMessage errorCallback,
                                    Translations::Lang language) {
    const Model::Text account = AccountHandler::GetApiAccountId();
    const std::vector<std::string> children = AccountHandler::GetChildrenIds();
    // Children are enough to go on: the error comes only when there is neither an account nor a
    // child.
    if (!account && children.empty()) return errorCallback("Not Logged In", Model::ErrorCode::Unauthorized);
    if (account) Fetch(callback, errorCallback, language, *account);
    for (const std::string& child : children) {
        // If the account itself is in the list of children, it has been asked for already and
        // would be fetched twice.
        if (child != account) Fetch(callback, errorCallback, language, child);
    }
}

void NotificationEndpoint::ReadNotifications(std::function<void()> callback, ErrorMessage errorCallback,
                                             const std::vector<std::string>& notificationIds,
                                             const std::string& userId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::PUT;
        request.path = GetNotificationsPath(userId);
        request.body = Json::Write(Parameters{notificationIds});
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}

void NotificationEndpoint::SendData(std::function<void()> callback, ErrorMessage errorCallback,
                                    const Model::Notification& notification) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.path = "notifications";
        request.body = Json::Write(notification);
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}
