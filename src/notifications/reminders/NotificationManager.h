#pragma once

#include "base/DateTime.h"
#include "scene/Component.h"

// The way to the system's notifications. Without one in the scene, nothing is scheduled.
class NotificationManager : public Component {
public:
    struct LirraLocalNotification {
        DateTime scheduleTime;
        std::string title;
        std::string body;
    };

    static inline Ref<NotificationManager> Instance;

    int CreateAndScheduleLocalNotification(
        const LirraLocalNotification& localNotification);  // -1 when it failed
    void CancelNotification(int notificationId);
    bool IsPending(int notificationId, const LirraLocalNotification& localNotification) const;

protected:
    void OnCreate() override;
};
