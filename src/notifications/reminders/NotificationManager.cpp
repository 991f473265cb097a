#include "notifications/reminders/NotificationManager.h"

#include "base/Logging.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(NotificationManager);

void NotificationManager::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

int NotificationManager::CreateAndScheduleLocalNotification(const LirraLocalNotification& localNotification) {
    LogInfo("Now we gotta schedule local notification!");
    const DateTime withoutZone{localNotification.scheduleTime.ticks};
    return PendingReminders::Schedule({localNotification.title, localNotification.body, withoutZone});
}

void NotificationManager::CancelNotification(int notificationId) { PendingReminders::Cancel(notificationId); }
