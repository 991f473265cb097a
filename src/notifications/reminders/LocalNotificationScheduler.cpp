/*
 * Keeps up to one pending notification of each of three kinds: a reminder, an encouragement and a
 * call to read for a badge. The preference of a kind holds the id of the pending one, by which
 * Schedule replaces it and ClearNotification cancels it. OnFrame renews the reminder at intervals,
 * and closing a book brings the other two up to date. Without a NotificationManager nothing is
 * scheduled or cancelled.
 */
#include "notifications/reminders/LocalNotificationScheduler.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "base/Replace.h"
#include "base/Words.h"
#include "collections/tiles/BookSigns.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "notifications/reminders/NotificationManager.h"
#include "scene/ComponentType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/ChosenLevels.h"
#include "session/ReadingEvents.h"
#include "session/Users.h"

REGISTER_COMPONENT(LocalNotificationScheduler);

namespace {

struct Kind {
    std::string_view preference;  // holds the id of the pending one
    std::string_view body;
    int inDays;
    int hour;  // packaging/picture-books-remind.timer looks at these hours only
};
// While the app runs, this one is moved on to five days from the current date, so it comes only
// after days without the app.
constexpr Kind reminder{"PN_NotificationReminderId", "reminder_notification_body", 5, 8};
constexpr Kind encouragement{"PN_NotificationReadingEncouragingId", "reading_encouraging_notification_body",
                             1, 18};
constexpr Kind readForBadge{"PN_NotificationReadForBadgeId", "read_for_badge_notification_body", 1, 8};

// The numbers of unread books that are worth a message; with any other number there is none.
constexpr std::array encouragingCounts{1, 3, 5, 10, 20, 30};

// The value -1 means that none is pending.
int GetPendingId(const Kind& kind) { return static_cast<int>(Preferences::GetNumber(kind.preference, -1)); }

void ClearNotification(const Kind& kind) {
    const int id = GetPendingId(kind);
    // Without a manager the preference stays, so that the id is still known when the notification
    // can be cancelled.
    if (id == -1 || !NotificationManager::Instance) return;
    NotificationManager::Instance->CancelNotification(id);
    Preferences::Remove(kind.preference);
}

void Schedule(const Kind& kind, std::ptrdiff_t number = 0) {
    if (!NotificationManager::Instance) return;
    // The time counts from the start of today, not from now: a reminder scheduled at any hour of
    // March 5 falls on March 10 at 8:00. Calls on the same day thus ask for the same time, and
    // IsPending can recognise the notification.
    const NotificationManager::LirraLocalNotification notification{
        .scheduleTime = Clock::GetNow().GetDate().AddDays(kind.inDays).AddSeconds(kind.hour * 60 * 60),
        .title = TranslationManager::GetTranslation("application_notification_title"),
        .body = ReplaceAll(TranslationManager::GetTranslation(kind.body), ":number", std::to_string(number)),
    };
    // Each write waits for the disk, and a slow one would hold up an open book in every minute.
    if (NotificationManager::Instance->IsPending(GetPendingId(kind), notification)) return;
    // The old one has to be cancelled while its id is still stored. Once the id is overwritten,
    // nothing here could reach it.
    ClearNotification(kind);
    Preferences::Set(kind.preference,
                     NotificationManager::Instance->CreateAndScheduleLocalNotification(notification));
    Preferences::Save();
}

bool IsRead(const Record<Model::Book>& book) { return Query::HasSigns(*book, Users::GetActive()).read; }

}  // namespace

void LocalNotificationScheduler::Describe(Fields& f) {
    Component::Describe(f);
    f("reminderDuration", reminderDuration);
}

void LocalNotificationScheduler::OnCreate() {
    // Focus and pause share one flag, so the event that came last decides.
    Application::EventFocus().Add(*this, [this](bool hasFocus) { isPaused = !hasFocus; });
    Application::EventPause().Add(*this, [this](bool isPausing) { isPaused = isPausing; });
    // On the first day it is scheduled before anybody has chosen a language.
    if (TranslationManager::Instance)
        TranslationManager::Instance->EventLangChanged.Add(*this, [this] { reminderLeft = 0; });
    // Closing a book can change how many are read or begun, and both notifications depend on these
    // counts.
    ReadingEvents::EventBookClosed.Add(*this, [] {
        ScheduleReadingEncouragingNotificationIfNeeded();
        ScheduleReadForBadgeNotification();
    });
}

void LocalNotificationScheduler::OnFrame() {
    // The countdown stands still during a pause, and goes on afterwards with what was left.
    if (isPaused || !NotificationManager::Instance) return;
    reminderLeft -= Clock::GetDelta();
    if (reminderLeft > 0) return;
    // The interval starts afresh instead of being added to what is left, so one long frame doesn't
    // lead to several runs in a row.
    reminderLeft = reminderDuration;
    ScheduleReminderNotification();
}

void LocalNotificationScheduler::ScheduleReminderNotification() {
    LogWarning("Scheduling the reminder");
    Schedule(reminder);
}

void LocalNotificationScheduler::ScheduleReadingEncouragingNotificationIfNeeded() {
    LogWarning("Checking for a reading encouragement");
    const std::string level = ChosenLevels::library.Get();
    LogInfo("The selected level is : " + level);
    // Without a chosen level there are no books to count, and an encouragement that is pending
    // stays as it is.
    if (TrimBlanks(level).empty()) return;

    const LevelFilter filter(level);
    const auto books = LocalData::bookTable().SelectItems(
        [&](const Model::Book& book) { return filter.Accepts(book.terms); });
    const auto finished = std::ranges::count_if(books, IsRead);
    // Of 12 books with 7 finished, 5 are unread. That number is in encouragingCounts, so a message
    // is scheduled for the next day at 18:00.
    const auto unread = std::ssize(books) - finished;
    LogInfo("Books on current level : " + std::to_string(books.size()));
    LogInfo("Books finished on current level : " + std::to_string(finished));
    LogInfo("Books left unread on current level : " + std::to_string(unread));

    // When 5 unread books become 4, the pending text would still speak of 5, so it is cancelled.
    // Without an active child it is left alone.
    if (std::ranges::count(encouragingCounts, unread) == 0) {
        if (Users::GetActiveChild()) ClearNotification(encouragement);  // it tells an earlier count
        return LogWarning("No reading encouragement is scheduled");
    }
    LogWarning("Scheduling the reading encouragement");
    Schedule(encouragement, unread);
}

void LocalNotificationScheduler::ScheduleReadForBadgeNotification() {
    LogWarning("Scheduling the read-for-badge notification");
    // Counts the books that have user data but aren't read yet. Data without a book is passed
    // over, because IsRead needs one to look at.
    const auto begun =
        std::ranges::count_if(LocalData::bookUserDataTable().GetAllActiveUserData(),
                              [](const auto& data) { return data->book && !IsRead(data->book); });
    // A single begun book isn't enough: two or more schedule the message with their number, one or
    // none cancels it.
    begun > 1 ? Schedule(readForBadge, begun) : ClearNotification(readForBadge);
}
