/*
 * Keeps the state of the app's two own notices in stored lists, one list for each kind. The Check
 * methods create or advance a user's entity, the Get methods build a message from one that is
 * unread and due, and the Read methods mark it. Methods load the list anew and save it after a
 * change, so a change without Save is lost.
 */
#include "notifications/LocalNotifications.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/Replace.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "notifications/Stored.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/Users.h"

namespace {

struct NoChildEntity {
    static constexpr std::string_view key = "NotificationsNoChild";

    std::string userId;
    bool read = false;
    std::string createdAt;  // UTC

    void Describe(Fields& f) { f("userId", userId)("read", read)("createdAt", createdAt); }
};

struct ReadStreakEntity {
    static constexpr std::string_view key = "NotificationReadStreak";

    std::string userId;
    bool read = false;
    int session = 0;        // 0 after the first check of a day, 1 after the second
    std::string createdAt;  // UTC, of the last change
    float timeLeft = 0;     // seconds

    void Describe(Fields& f) {
        f("userId", userId)("read", read)("session", session)("createdAt", createdAt)("timeLeft", timeLeft);
    }
};

// One entity for each user.
template <class Entity>
struct EntityList {
    std::vector<Entity> entities;

    void Describe(Fields& f) { f("entities", entities); }

    static EntityList Load() { return Stored::Load<EntityList>(Entity::key); }
    void Save() const { Stored::Save(Entity::key, *this); }

    // The pointer leads into entities, so it holds only until the vector grows or the list goes
    // out of scope.
    Entity* Find(const std::string& userId) {
        const auto found = std::ranges::find(entities, userId, &Entity::userId);
        return found == entities.end() ? nullptr : &*found;
    }
};
using NoChildList = EntityList<NoChildEntity>;
using ReadStreakList = EntityList<ReadStreakEntity>;

Record<Model::User> FindUser(const std::string& userId) { return LocalData::userProvider().GetUser(userId); }

template <class Entity>
Record<Model::Notification> CreateNotice(const Entity& entity, std::string_view prefix, std::string_view type,
                                         std::string message) {
    const auto createdAt = Stored::ParseTime(entity.createdAt);
    // Without a readable time there is no notice, since the inbox sorts by it.
    if (!createdAt) return nullptr;
    auto notice = std::make_shared<Model::Notification>();
    notice->id = std::string(prefix) + entity.userId;
    notice->userId = entity.userId;
    notice->from = prefix;
    notice->type = type;
    notice->link = "";
    notice->message = std::move(message);
    // The ticks are taken over and labelled as UTC, in which the entities store their times; the
    // inbox converts only times marked as local.
    notice->createdAt = {createdAt->ticks, DateTime::Zone::Utc};
    return notice;
}

template <class List>
void MarkRead(const std::string& userId) {
    auto list = List::Load();
    auto* entity = list.Find(userId);
    // A repeated reading returns here and writes nothing.
    if (!entity || entity->read) return;
    entity->read = true;
    list.Save();
}

float GetMissingSeconds(const Model::Child& child) {
    const IStatisticsProvider& provider = LocalData::statisticsProvider();
    const auto statistics = provider.GetStatistics(child.GetId());
    // Without statistics nothing counts as read, so the whole streak time is missing. With a
    // streak time of 600 and 420 read, 180 are left; more reading than needed gives a negative
    // number, for which no notice is made.
    return provider.GetStreakTime(&child) - (statistics ? statistics->todayReadTime : 0);
}

}  // namespace

void LocalNotifications::CheckNoChild() {
    const auto user = Users::GetActive();
    if (!Query::UserIsTeacherOrParent(user) || !Users::GetChildren().empty()) return;
    auto list = NoChildList::Load();
    // An entity that was read counts as well, so a notice once read isn't made again.
    if (list.Find(user->GetId())) return;
    list.entities.push_back({.userId = user->GetId(), .createdAt = Stored::FormatTime(Clock::GetUtcNow())});
    list.Save();
}

Record<Model::Notification> LocalNotifications::GetNoChildNotification(const std::string& userId) {
    const auto user = FindUser(userId);
    if (!Query::UserIsTeacherOrParent(user) || user->IsUserSSO()) return nullptr;
    auto list = NoChildList::Load();
    const NoChildEntity* entity = list.Find(userId);
    if (!entity || entity->read) return nullptr;
    return CreateNotice(*entity, noChildPrefix, noChildType,
                        TranslationManager::GetTranslation("notification_no_child_added"));
}

void LocalNotifications::ReadNoChildNotification(const std::string& userId) {
    if (Query::UserIsTeacherOrParent(FindUser(userId))) MarkRead<NoChildList>(userId);
}

void LocalNotifications::CheckReadStreak() {
    const auto child = Users::GetActiveChild();
    if (!child) return;
    auto list = ReadStreakList::Load();
    ReadStreakEntity* entity = list.Find(child->GetId());
    // A new entity is in the list at once but gets its user only below, before Save.
    if (!entity) entity = &list.entities.emplace_back();

    const auto lastChange = Stored::ParseTime(entity->createdAt);
    // The day is the local one, so the stored UTC time is converted before the dates are compared.
    // Checks at 8:00, 12:00 and 17:00 of one day store session 0, then session 1 with the seconds
    // missing at noon, and then nothing. The notice thus keeps the noon figure, and once read it
    // stays read for that day. A time that can't be read counts as a first check.
    if (!lastChange || lastChange->ToLocal().GetDate() < Clock::GetNow().GetDate()) {
        entity->session = 0;
    } else if (entity->session <= 0) {
        ++entity->session;
        entity->timeLeft = GetMissingSeconds(*child);
    } else {
        return;
    }
    entity->userId = child->GetId();
    entity->read = false;
    entity->createdAt = Stored::FormatTime(Clock::GetUtcNow());
    list.Save();
}

Record<Model::Notification> LocalNotifications::GetReadStreakNotification(const std::string& userId) {
    if (!Users::AsChild(FindUser(userId))) return nullptr;
    auto list = ReadStreakList::Load();
    const ReadStreakEntity* entity = list.Find(userId);
    // Session 0 shows nothing, so a new day's first check also withdraws yesterday's notice.
    if (!entity || entity->read || entity->session <= 0 || entity->timeLeft <= 0) return nullptr;
    // Rounded up so that a short rest doesn't show as 0: 30 seconds give 1 minute, 61 give 2.
    const std::string minutes = std::to_string(static_cast<int>(std::ceil(entity->timeLeft / 60)));
    return CreateNotice(
        *entity, readStreakPrefix, readStreakType,
        ReplaceAll(TranslationManager::GetTranslation("notification_read_streak"), "{min}", minutes));
}

void LocalNotifications::ReadReadStreakNotification(const std::string& userId) {
    if (Users::AsChild(FindUser(userId))) MarkRead<ReadStreakList>(userId);
}
