#include <algorithm>

#include "api/Routes.h"

namespace {

// Messages of the demo come in both languages.
Answer ListOf(Store& store, int user, const std::string& locale) {
    Json notifications = Json::array();
    for (Json notification : store.Of(user, "notifications")) {
        if (notification["message"].is_object())
            notification["message"] = Json(notification["message"][locale]);
        notifications.push_back(std::move(notification));
    }
    return Result(notifications);
}

Answer MarkRead(Store& store, int user, const Json& ids) {
    for (Json& notification : store.Of(user, "notifications")) {
        const Json& id = notification["id"];
        if (std::ranges::find(ids, id.is_string() ? id : Json(id.dump())) != ids.end())
            notification["read"] = true;
    }
    return Result(nullptr);
}

}  // namespace

void AddNotifications(Router& router, Store& store) {
    router.Add("GET mobile/notifications locale", Caller::account,
               [&](const Call& call) { return ListOf(store, call.account, call.query.at("locale")); });
    router.Add("GET mobile/child/{child}/notifications locale", Caller::carer, [&](const Call& call) {
        return ListOf(store, call.Number("child"), call.query.at("locale"));
    });
    router.Add(
        "PUT mobile/notifications", Caller::account,
        [&](const Call& call) { return MarkRead(store, call.account, call.body["notificationIds"]); },
        "ReadMarks");
    router.Add(
        "PUT mobile/child/{child}/notifications", Caller::carer,
        [&](const Call& call) { return MarkRead(store, call.Number("child"), call.body["notificationIds"]); },
        "ReadMarks");
    router.Add(
        "POST mobile/notifications", Caller::account,
        [&](const Call& call) {
            Json notification = call.body;
            notification["id"] = store.NewId();
            store.Of(call.account, "notifications").push_back(std::move(notification));
            return Result(nullptr);
        },
        "Notification");
}
