// The half of `NotificationPopupCenter` that reads a child's messages and remembers which have popped up.

#include <algorithm>

#include "notifications/Inbox.h"
#include "notifications/NotificationLink.h"
#include "notifications/NotificationPopupCenter.h"
#include "notifications/Stored.h"
#include "session/Users.h"

namespace {

using NotificationData = NotificationPopupCenter::NotificationData;
using Notifications = NotificationPopupCenter::Notifications;

constexpr std::string_view receivedKey = "children_received_backend_notifications";
// Records under these keys have the same form as the one under receivedKey, and are moved there
// before that one is read.
constexpr std::array earlierKeys{"children_received_test_assigns", "children_received_assigns"};

// Of all children of this device.
struct ChildrenReceivedBackendNotification {
    // The entries of different children are told apart by their childID, which IsSame compares.
    Notifications items;

    void Describe(Fields& f) { f("items", items); }
};

Notifications Load(std::string_view key) {
    return Stored::Load<ChildrenReceivedBackendNotification>(key).items;
}
void Save(Notifications items) {
    Stored::Save(receivedKey, ChildrenReceivedBackendNotification{std::move(items)});
}

bool Holds(const Notifications& notifications, const NotificationData& data) {
    return std::ranges::any_of(notifications, [&](const auto& each) { return each.IsSame(data); });
}

// A recording serves one message only. False when there is none for this one.
bool TakeRecording(NotificationData& data, Records<Model::AnalizedVoices>& recordings) {
    // The id is set even if no recording is found; the caller then drops the whole message.
    data.voiceRecordingId = NotificationLink::GetId(data.link, NotificationLink::recording);
    const auto found =
        std::ranges::find(recordings, data.voiceRecordingId, &Model::AnalizedVoices::recordingId);
    if (found == recordings.end()) return false;
    data.voiceRecordingResult = (*found)->result;
    data.bookId = (*found)->bookId;
    data.voiceRecordingDateTime = DateTime::Parse((*found)->recordTime.value_or(""));
    // The entry is taken out of the caller's list after its values were copied. When two messages
    // name the same single recording, the first gets it and the second finds none.
    recordings.erase(found);
    return true;
}

}  // namespace

// The expiry date and the recording's result and time are not stored. GetAllNotifications works
// them out again from the link and the recording, and IsSame doesn't look at them.
void NotificationPopupCenter::NotificationData::Describe(Fields& f) {
    f("assigner", assigner)("createdTime", createdTime)("title", title)("childID", childID)("link", link);
    f("bookId", bookId)("voiceRecordingId", voiceRecordingId);
}

// Another language brings other words. Messages that were stored long ago have no link.
bool NotificationPopupCenter::NotificationData::IsSame(const NotificationData& other) const {
    // The words are only a second way to match, beside the link. The time and the child must agree
    // in either case, so the same words sent at another time make a new message.
    const bool saysTheSame = assigner == other.assigner && title == other.title;
    return createdTime == other.createdTime && childID == other.childID &&
           (link == other.link || saysTheSame);
}

Notifications NotificationPopupCenter::GetAllNotifications() {
    const auto child = Users::GetActiveChild();
    if (!child) return {};
    // One list of recordings serves the whole loop, because TakeRecording uses its entries up.
    // Fetching it for each message would let a recording be taken twice.
    auto recordings = Inbox::GetRecordings(child->GetId());
    Notifications all;
    for (const auto& message : Inbox::GetFromServer(child->GetId())) {
        if (!message->link) continue;
        NotificationData data;
        data.assigner = message->from.value_or("");
        // IsSame compares this text with the stored one. If the format changed, messages that have
        // popped up would no longer be recognised and would pop up again.
        data.createdTime = Stored::FormatTime(message->createdAt);
        data.title = message->message.value_or("");
        data.childID = child->GetId();
        data.link = *message->link;
        data.expirationDate = NotificationLink::GetExpiry(data.link);
        if (data.link.starts_with(NotificationLink::book))
            data.bookId = NotificationLink::GetId(data.link, NotificationLink::book);
        if (data.link.starts_with(NotificationLink::recording) && !TakeRecording(data, recordings)) continue;
        all.push_back(std::move(data));
    }
    return all;
}

Notifications NotificationPopupCenter::GetNewNotifications() {
    const Notifications received = GetReceivedNotifications();
    Notifications notifications = GetAllNotifications();
    // No message is marked here: it stays new, and is returned again by the next call, until
    // SaveReceivedNotifications has stored it.
    std::erase_if(notifications, [&](const auto& each) { return Holds(received, each); });
    return notifications;
}

Notifications NotificationPopupCenter::GetReceivedNotifications() {
    // The earlier records are moved first, so that reading and saving both see the complete list.
    HandleReceivedNotificationsFromEarlierPrefs();
    return Load(receivedKey);
}

// Adds to what is stored instead of replacing it, since the list also holds the messages of other
// children. Holds looks at the growing list, so a message that occurs twice in toSave is stored
// once.
void NotificationPopupCenter::SaveReceivedNotifications(const Notifications& toSave) {
    Notifications received = GetReceivedNotifications();
    for (const NotificationData& each : toSave) {
        if (!Holds(received, each)) received.push_back(each);
    }
    Save(std::move(received));
}

void NotificationPopupCenter::HandleReceivedNotificationsFromEarlierPrefs() {
    Notifications earlier;
    for (const char* key : earlierKeys) {
        std::ranges::copy(Load(key), std::back_inserter(earlier));
        // Each key is removed once it was read, even if its record was unreadable and gave no
        // items. Later calls therefore find nothing and return without writing.
        Preferences::Remove(key);
    }
    if (earlier.empty()) return;
    Notifications received = Load(receivedKey);
    // Duplicates aren't filtered out here. They change nothing, as Holds is content with any
    // match.
    received.insert(received.end(), earlier.begin(), earlier.end());
    Save(std::move(received));
}
