#pragma once

#include "scene/Component.h"

// Decides on the reminders that bring a child back to reading. Of each kind, at most one is pending.
class LocalNotificationScheduler : public Component {
public:
    float reminderDuration = 60;  // seconds of use after which the reminder is moved on

    void Describe(Fields& f) override;

    static void ScheduleReminderNotification();  // in five days

    // After a book.
    static void ScheduleReadingEncouragingNotificationIfNeeded();  // when a round number is left on the level
    static void ScheduleReadForBadgeNotification();                // when several are begun

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    float reminderLeft = 0;
    bool isPaused = false;
};
