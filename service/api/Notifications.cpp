/*
 * Keeps a list of notifications for each user in the store and offers routes to read, mark and add
 * to it. Other code builds a text in both languages with Message and hands it to Notify, which
 * completes and stores it. Texts stay in both languages there, and only listing them picks the
 * locale. Accounts reach their own list, carers that of a child.
 */
#include "api/Notifications.h"

#include <algorithm>

#include "api/Routes.h"
#include "store/DataFile.h"
#include "store/Time.h"

namespace {

struct Wording {
    std::string en, cn;  // "{}" stands for the subject
};
const std::map<std::string, Wording> wordings{
    {"bookRead", {"You read “{}” to the end. Here is your badge!", "你读完了《{}》，这枚徽章送给你！"}},
    {"playlistRead",
     {"You read every book in “{}”. Here is your badge!", "“{}”里的书你都读完了，这枚徽章送给你！"}},
    {"playlistTest",
     {"What do you remember of “{}”? A test is waiting.", "“{}”里的故事你还记得吗？来做个小测验吧。"}},
    {"streak", {"You have read {} days in a row!", "你已经连续阅读{}天啦！"}},
    {"assigned", {"“{}” is waiting for you.", "《{}》在等着你。"}},
};

std::string Fill(std::string wording, const std::string& subject) {
    // Each wording must contain "{}", or replace throws. Only the first one is filled: "streak"
    // with the subject 7 gives "You have read 7 days in a row!"
    return wording.replace(wording.find("{}"), 2, subject);
}

Answer ListNotifications(Store& store, int user, const std::string& locale) {
    const Json& notifications = store.Of(user, "notifications");
    // A user who has had no notification yet has null in the store, which clients get as an empty
    // list.
    return Result(notifications.is_null() ? Json::array() : Translate(notifications, locale));
}

Answer MarkRead(Store& store, int user, const Json& ids) {
    for (Json& notification : store.Of(user, "notifications")) {
        const Json& id = notification["id"];
        // The request gives ids as text, while NewId's may be numbers, so those are compared by
        // their text: 17 matches "17". Ids that match nothing are passed over without an error.
        if (std::ranges::find(ids, id.is_string() ? id : Json(id.dump())) != ids.end())
            notification["read"] = true;
    }
    return Result(nullptr);
}

}  // namespace

void Notify(Store& store, int user, const Json& notification) {
    Json whole{{"id", store.NewId()},
               {"from", {{"en", "The library"}, {"cn", "图书馆"}}},
               {"type", "general"},
               {"read", false},
               {"createdAt", Time::ToText(Time::Now())}};
    // The given members replace the defaults above, so this must come after them. A member such as
    // "from" is replaced as a whole, not merged.
    whole.update(notification);
    // Appending keeps the oldest first, and turns the null of a new user into an array.
    store.Of(user, "notifications").push_back(std::move(whole));
}

Json Message(const std::string& name, const Json& subject) {
    // An unknown name throws, so a new kind of message needs its entry in the wordings first.
    const Wording& wording = wordings.at(name);
    return {{"en", Fill(wording.en, Translate(subject, "en"))},
            {"cn", Fill(wording.cn, Translate(subject, "cn"))}};
}

void AddNotifications(Router& router, Store& store) {
    router.Add("GET mobile/notifications locale", Caller::account, [&](const Call& call) {
        return ListNotifications(store, call.account, call.query.at("locale"));
    });
    router.Add("GET mobile/child/{child}/notifications locale", Caller::carer, [&](const Call& call) {
        return ListNotifications(store, call.Number("child"), call.query.at("locale"));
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
            // Otherwise an id in the request would replace the new one in Notify and could repeat
            // one already in the list.
            notification.erase("id");
            Notify(store, call.account, notification);
            return Result(nullptr);
        },
        "Notification");
}
