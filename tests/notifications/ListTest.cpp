/*
 * Follows messages from the server's answer to the rows, flags and tabs of the notification list,
 * and covers the notices that the program makes itself. A test hands over its messages before it
 * signs in, since GetRows asks for the list of whoever is active at that moment. Marking as read
 * changes what the next GetRows returns and, for server messages, sends a request. The local
 * notices keep their state in Preferences, which some tests overwrite with damaged or chosen
 * values.
 */
#include "base/Preferences.h"
#include "base/Utf16.h"
#include "notifications/Inbox.h"
#include "notifications/LocalNotifications.h"
#include "notifications/NotificationLink.h"
#include "notifications/NotificationList.h"
#include "notifications/lists/NotificationCenterScreen.h"
#include "screens/models/library/LibraryData.h"
#include "screens/models/users/Profile.h"
#include "session/DemoTest.h"
#include "session/Users.h"
#include "text/TextMarkup.h"

namespace Query {
// Declared by hand, so the signature has to be kept equal to the definition when either changes.
std::shared_ptr<ScreenModel::NotificationCenterProfiles> NotificationCenterProfiles();
}

namespace {

using Row = ScreenModel::Notification;

class ListTest : public DemoTest {
protected:
    ListTest() : DemoTest(morning) {}

    // Builds a new model on each call and copies its items, so the rows stay valid after the model
    // is gone. The cast is unchecked and relies on the items being of type Row. Each call also
    // checks that hasNotifications agrees with the items.
    static std::vector<Row> GetRows(int fillup = 0, bool hasAdditionalData = true) {
        const auto model = Query::GetNotifications(Users::GetActive(), fillup, hasAdditionalData);
        std::vector<Row> rows;
        for (const auto& item : model->items) rows.push_back(static_cast<const Row&>(*item));
        EXPECT_EQ(model->hasNotifications, !rows.empty());
        return rows;
    }

    // Joins the names of the true properties with single spaces, in the order of names and not of
    // the model: streak 10 gives "typeStreak streak10".
    static std::string GetFlags(const UIModel& model, std::initializer_list<const char*> names) {
        std::string flags;
        for (const char* name : names) {
            if (model.GetPropertyValue<bool>(name)) flags += (flags.empty() ? "" : " ") + std::string(name);
        }
        return flags;
    }

    static std::string GetStreakNotice() {
        const auto notice = LocalNotifications::GetReadStreakNotification(mila);
        return notice ? *notice->message : "none";
    }
};

// A valid day lasts until its final second, whatever time or zone follows it. Of two exp values
// the earlier one in the link counts. A missing part, 30 February, month 259 or a year too big for
// a number gives no expiry instead of a rolled-over date.
TEST(NotificationLink, HasAnExpiryOnlyWhenThatIsADate) {
    const std::pair<const char*, const char*> cases[] = {
        {"book://1?exp=2026-03-05", "05/03/2026 23:59:59"},
        {"test://?exp=2026-03-05T00:00:00-05:00&a=b", "05/03/2026 23:59:59"},
        {"book://1?exp=2028-02-29exp=2026-01-01", "29/02/2028 23:59:59"},
        {"book://1", ""},
        {"book://1?exp=2026-03", ""},
        {"book://1?exp=2026-02-30", ""},
        {"book://1?exp=2026-259-01", ""},
        {"book://1?exp=99999999999-01-01", ""},
        {"book://1?exp=a-b-c", ""},
    };
    for (const auto& [link, expected] : cases) {
        const auto expiry = NotificationLink::GetExpiry(link);
        EXPECT_EQ(expiry ? expiry->ToBritish() : "", expected) << link;
    }
}

// The number is found despite a space before it or a query after it. Case matters for book but not
// for bookbadge or streakbadge. An unknown book or a missing number costs the picture, while a
// badge keeps its type.
TEST_F(ListTest, EachKindOfLinkGetsItsPictureAndFlags) {
    const std::pair<const char*, const char*> cases[] = {
        {"book:// 12?exp=2026-03-11", "hasCoverImage"},
        {"Book://12", ""},
        {"book://999", ""},
        {"playlist://42", "hasCoverImage"},
        {"playlistbadge://42", "hasCoverImage"},
        {"BookBadge://11", "hasCoverImage typeBookBadge"},
        {"bookbadge://", "typeBookBadge"},
        {"StreakBadge://10", "typeStreak streak10"},
        {"streakbadge://7", "typeStreak"},
        {"test://", "typeTestAssign"},
        {"comptest://502", "typeCompTestAssign"},
        {"analizedVoice://601?a=b", "hasCoverImage typeVoiceRecording"},
        {"", ""},
    };
    std::vector<Message> messages;
    for (const auto& each : cases) messages.push_back({each.first});
    // Put second on purpose: if the dropped message still counted, the alternating outline checked
    // below would be off by one from the next row on.
    messages.insert(messages.begin() + 1, {"analizedVoice://605"});  // another child's: left out
    GiveMessages(theo, messages);
    LogInFamily(theo);

    const auto rows = GetRows();
    ASSERT_EQ(rows.size(), std::size(cases));
    for (std::size_t i = 0; i < rows.size(); ++i) {
        EXPECT_EQ(rows[i].link, cases[i].first);
        EXPECT_EQ(rows[i].outLined, i % 2 == 0);
        EXPECT_EQ(GetFlags(rows[i], {"hasCoverImage", "typeBookBadge", "typeStreak", "streak5", "streak10",
                                     "typeTestAssign", "typeCompTestAssign", "typeVoiceRecording"}),
                  cases[i].second)
            << cases[i].first;
    }
    // The first message is one minute older than ten o'clock, and the month is written before the
    // day.
    EXPECT_EQ(rows[0].createdAt, "09:59 - 03/10/2026");
    EXPECT_EQ(Run<ScreenModel::LibraryData>("LibraryData").notificationCount, std::to_string(rows.size()));
}

TEST_F(ListTest, AShortListIsFilledUpUntilItsLastMessageIsRead) {
    GiveMessages(theo, {{"book://12", "Tap here, <i>Bo</i>. Tap here."}});
    LogInFamily(theo);
    // One message and a fillup of 4 make three placeholders. Without additional data even a link
    // to a known book gets no cover.
    const auto rows = GetRows(4, false);
    ASSERT_EQ(rows.size(), 4u);
    EXPECT_EQ(std::ranges::count(rows, true, &Row::isPlaceholder), 3);
    EXPECT_FALSE(rows[0].hasCoverImage);
    // The program's own bold tags surround both calls to tap, yet the tags typed in the message
    // must come out of the parser as plain text.
    EXPECT_TRUE(rows[0].message.starts_with("<b>") && rows[0].message.ends_with("</b>.")) << rows[0].message;
    EXPECT_EQ(ToUtf8(MarkedText::Parse(ToUtf16(rows[0].message)).text), "Tap here, <i>Bo</i>. Tap here.");

    Inbox::MarkRead("0", Users::GetActive());
    // Placeholders only accompany a real message, so a fillup of 4 adds nothing once the last one
    // is read.
    EXPECT_TRUE(GetRows(4).empty());
    // This id must not reach the server: the two calls together send one request, for "0".
    Inbox::MarkRead("APPRS12", Users::GetActive());
    EXPECT_EQ(TakeSent(), Lines{R"(PUT /api/mobile/child/12/notifications {"notificationIds":["0"]})"});
    // The user passed in decides the address: a child's has the child's id in it, the grown-up's
    // has none.
    Inbox::MarkRead("7", Users::GetLoggedIn());
    EXPECT_EQ(TakeSent(), Lines{R"(PUT /api/mobile/notifications {"notificationIds":["7"]})"});
}

TEST_F(ListTest, OnlyAGrownUpSeesTheMessagesOfOthers) {
    // A tab without flags keeps the blank after its name, as in "Robin Park ".
    const auto getTabs = [] {
        Lines tabs;
        const auto model = Query::NotificationCenterProfiles();
        for (const auto& tab : model->items)
            tabs.push_back(tab->GetPropertyValue<std::string>("name") + " " +
                           GetFlags(*tab, {"active", "hasDelimeter"}));
        return tabs;
    };
    LogInFamily(theo);
    // Theo is chosen before the switch, so his tab stays active for Robin. For Mila the same
    // choice must be ignored.
    NotificationCenterScreen::SetUser(Users::GetActive());
    SwitchUser(robin);
    EXPECT_EQ(getTabs(), (Lines{"Robin Park ", "Theo active", "Mila ", "Ines hasDelimeter"}));
    SwitchUser(mila);
    EXPECT_EQ(getTabs(), Lines{"Mila active"});
}

TEST_F(ListTest, AGrownUpWithoutAChildIsToldOnce) {
    // A stored value that can't be parsed has to count as nothing stored.
    Preferences::Set("NotificationsNoChild", "{broken");
    LogInSam();
    LocalNotifications::CheckNoChild();
    LocalNotifications::CheckNoChild();
    const auto rows = GetRows();
    ASSERT_EQ(std::ranges::count(rows, true, &Row::typeNoChildren), 1);
    EXPECT_EQ(rows[0].id, "APPNC3");

    Inbox::MarkRead(rows[0].id, Users::GetActive());
    // The notice was read, so a further check must not bring it back.
    LocalNotifications::CheckNoChild();
    EXPECT_EQ(GetRows().size(), rows.size() - 1);
}

// The first check of a day only notes the visit and the second makes the notice. Once read, it
// stays away for that day, and one second after midnight the count starts again.
TEST_F(ListTest, TheStreakNoticeComesWithTheSecondVisitOfADay) {
    LogInFamily(mila);
    LocalNotifications::CheckReadStreak();
    EXPECT_EQ(GetStreakNotice(), "none");
    LocalNotifications::CheckReadStreak();
    EXPECT_TRUE(GetRows().at(0).typeReadMore);

    LocalNotifications::ReadReadStreakNotification(mila);
    LocalNotifications::CheckReadStreak();
    EXPECT_EQ(GetStreakNotice(), "none");

    SetTime("2026-03-11T00:00:01");
    LocalNotifications::CheckReadStreak();
    EXPECT_EQ(GetStreakNotice(), "none");
    LocalNotifications::CheckReadStreak();
    EXPECT_NE(GetStreakNotice(), "none");

    // Breakfast in Shanghai, where Greenwich still has the evening before.
    setenv("TZ", "Asia/Shanghai", true);
    // The C library takes up the new TZ here, so it must come before SetTime. 07:00 on the 12th is
    // 23:00 on the 11th in Greenwich: counted in UTC, this check would be another visit on the
    // 11th and give a notice.
    tzset();
    SetTime("2026-03-12T07:00:00");
    LocalNotifications::CheckReadStreak();
    EXPECT_EQ(GetStreakNotice(), "none");

    // Seconds become minutes, rounded up: 90 gives 2, 150 gives 3 and 20 still gives 1. With
    // nothing left, or less than nothing, there is no notice.
    for (const auto& [seconds, text] : {std::pair{"90", "for 2 more"},
                                        {"150", "for 3 more"},
                                        {"210", "for 4 more"},
                                        {"20", "for 1 more"},
                                        {"0", "none"},
                                        {"-1", "none"}}) {
        // Replaces whatever the checks above stored, so that only timeLeft differs between the
        // cases.
        Preferences::Set(
            "NotificationReadStreak",
            R"({"entities": [{"userId": "11", "session": 1, "createdAt": "2026.03.11. 00:00:01", "timeLeft": )" +
                std::string(seconds) + "}]}");
        EXPECT_NE(GetStreakNotice().find(text), std::string::npos) << seconds;
    }
}

}  // namespace
