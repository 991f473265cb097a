/*
 * Drives the reminder scheduler with simulated frames and compares the queue of pending reminders
 * with what it should hold. StartScheduler puts the components into the scene, Run lets time pass
 * for them, and the events for focus and closed books are raised by hand. GetPending then gives a
 * sorted picture of the queue. Several tests repeat a step, because a reminder must be replaced
 * and not added a second time.
 */
#include <limits>

#include "data_model/catalogue/Book.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "local_db/children/BookReadingDataCollector.h"
#include "notifications/reminders/LocalNotificationScheduler.h"
#include "notifications/reminders/NotificationManager.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/ChosenLevels.h"
#include "session/DemoTest.h"
#include "session/ReadingEvents.h"

namespace {

class ReminderTest : public DemoTest {
protected:
    ReminderTest() : DemoTest(morning) {}

    static void StartScheduler() {
        SceneObject& object = SceneObject::Create("Reminders");
        object.Add<NotificationManager>();
        object.Add<LocalNotificationScheduler>();
    }

    static void Run(int seconds) {
        // Four frames make a second. A quarter is exact in binary, so the sums don't drift around
        // the one-minute limit.
        for (int i = 0; i < seconds * 4; ++i) FrameLoop::RunFrame(0.25f);
    }

    static void ReadToTheEnd(const std::string& bookId, const std::string& childId) {
        // The book must exist in the table, since its page count is used unchecked to visit each
        // page from 0 to the last.
        const auto book = LocalData::bookTable().GetById(bookId);
        const auto reading = std::make_shared<Model::BookReadingData>();
        reading->bookId = bookId;
        reading->userId = childId;
        reading->duration = 600;
        for (int page = 0; page < book->numberOfPages; ++page) reading->pagesVisited.push_back(page);
        LocalData::bookReadingDataCollector().AddData({reading}, std::numeric_limits<std::int64_t>::max());
    }

    // When each comes, and its first words.
    static Lines GetPending() {
        Lines lines;
        for (const auto& [id, reminder] : PendingReminders::GetAll())
            lines.push_back(reminder.DeliveryTime.ToIso() + " " + reminder.Body.substr(0, 10));
        // ISO times sort as text in order of time, so the result doesn't depend on the ids.
        return Sort(lines);
    }
};

TEST_F(ReminderTest, TheReminderMovesOnWithEachMinuteOfUse) {
    SetTime("2026-03-10T23:59:30");
    StartScheduler();
    // 59 seconds of use stay short of a minute, and the 120 without focus must not count. Two more
    // make 61, by then past midnight, so the five days run from the 11th and end on the 16th.
    Run(59);
    Application::EventFocus()(false);
    Run(120);
    EXPECT_EQ(GetPending(), Lines{"2026-03-15T08:00:00 Your books"});
    Application::EventFocus()(true);
    Run(2);
    EXPECT_EQ(GetPending(), Lines{"2026-03-16T08:00:00 Your books"});
}

TEST_F(ReminderTest, AReminderIsWrittenAgainOnlyWhenItHasChangedOrWasPosted) {
    StartScheduler();
    Run(1);
    const int first = PendingReminders::GetAll().begin()->first;
    Run(61);
    // A minute has passed, but the reminder would be the same, so it keeps its id.
    EXPECT_TRUE(PendingReminders::Get(first));
    // Takes it out of the queue as posting would; the next minute has to write a new one.
    PendingReminders::Cancel(first);
    Run(61);
    EXPECT_EQ(GetPending(), Lines{"2026-03-15T08:00:00 Your books"});
}

TEST_F(ReminderTest, TheFirstReminderIsInTheLanguageThatIsChosenLater) {
    AppSettings& settings = LocalData::settingsDatabase().Settings();
    settings.language = Translations::Lang::cn;
    StartScheduler();
    Run(1);
    EXPECT_NE(GetPending(), Lines{"2026-03-15T08:00:00 Your books"});
    settings.language = Translations::Lang::en;
    // The new language must show within a second, without waiting for the minute to pass.
    TranslationManager::RefreshLang();
    Run(1);
    EXPECT_EQ(GetPending(), Lines{"2026-03-15T08:00:00 Your books"});
}

TEST_F(ReminderTest, TheEndOfABookCountsWhatIsUnread) {
    LogInFamily(theo);
    StartScheduler();
    ChosenLevels::library.Set("802");
    ReadingEvents::EventBookClosed();
    // Closing a second time must leave the same two reminders, not four.
    ReadingEvents::EventBookClosed();
    const std::string encouragement = "2026-03-11T18:00:00 Only 1 to ";
    EXPECT_EQ(GetPending(), (Lines{"2026-03-11T08:00:00 5 books ar", encouragement}));

    SwitchUser(robin);
    ChosenLevels::library.Set(ChosenLevel::all);  // twelve books
    ReadingEvents::EventBookClosed();
    // Robin's closing withdraws the morning reminder but leaves Theo's encouragement alone.
    EXPECT_EQ(GetPending(), Lines{encouragement});

    SwitchUser(theo);
    ChosenLevels::library.Set("802");
    // One book fewer is unread, so 5 becomes 4, and the encouragement is withdrawn.
    ReadToTheEnd("18", theo);
    ReadingEvents::EventBookClosed();
    EXPECT_EQ(GetPending(), Lines{"2026-03-11T08:00:00 4 books ar"});
}

}  // namespace
