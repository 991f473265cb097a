/*
 * Passes scheduling, cancelling and lookups on to PendingReminders through one scene component,
 * which first reduces a notification to the fields that are stored.
 */
#include "notifications/reminders/NotificationManager.h"

#include "base/Logging.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(NotificationManager);

namespace {

NotificationWrapper Wrap(const NotificationManager::LirraLocalNotification& notification) {
    // Just the ticks are carried over, so a reminder for 18:00 stays at 18:00 if the zone changes.
    const DateTime withoutZone{notification.scheduleTime.ticks};
    return {notification.title, notification.body, withoutZone};
}

}  // namespace

void NotificationManager::OnCreate() {
    // The first one created stays; a later one removes its own object and leaves Instance alone.
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

int NotificationManager::CreateAndScheduleLocalNotification(const LirraLocalNotification& localNotification) {
    LogInfo("Now we gotta schedule local notification!");
    return PendingReminders::Schedule(Wrap(localNotification));
}

void NotificationManager::CancelNotification(int notificationId) { PendingReminders::Cancel(notificationId); }

bool NotificationManager::IsPending(int notificationId,
                                    const LirraLocalNotification& localNotification) const {
    // A reminder that is gone comes back as an empty optional, which equals no notification.
    return PendingReminders::Get(notificationId) == Wrap(localNotification);
}
