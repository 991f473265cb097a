/*
 * Checks which messages become popup cards, what the cards say and when they stay away. Messages
 * are handed over before signing in, and each GetCards builds the popups afresh for the active
 * user and the present time. SetNotificationAsShown takes a card's notificationGUID and keeps that
 * card out of later calls. What was shown is kept in Preferences, where the tests also plant
 * damaged or older entries.
 */
#include "base/Preferences.h"
#include "notifications/NotificationPopupCenter.h"
#include "screens/models/notifications/NotificationPopups.h"
#include "session/DemoTest.h"

namespace Query {
std::shared_ptr<ScreenModel::NotificationPopups> NewNotificationPopups();
}

namespace {

using Card = ScreenModel::NotificationPopupData;

class PopupTest : public DemoTest {
protected:
    PopupTest() : DemoTest(morning) {}

    static std::vector<Card> GetCards() {
        const auto model = Query::NewNotificationPopups();
        std::vector<Card> cards;
        for (const auto& item : model->items) cards.push_back(static_cast<const Card&>(*item));
        return cards;
    }

    // Each link is given with what its card says; "" where there is no card.
    void ExpectCards(const std::string& child,
                     const std::vector<std::pair<std::string, std::string>>& cases) {
        std::vector<Message> messages;
        // Cards must come in the order of the cases, with nothing for those whose words are empty.
        Lines expected, found;
        for (const auto& [link, words] : cases) {
            messages.push_back({link});
            if (!words.empty()) expected.push_back(link + " " + words);
        }
        GiveMessages(child, messages);
        LogInFamily(child);
        for (const Card& card : GetCards()) {
            // The order matters only if more than one flag were set: late hides near, and near
            // hides distant.
            const char* urgency = card.deadlineLate      ? " late"
                                  : card.deadlineNear    ? " near"
                                  : card.deadlineDistant ? " distant"
                                                         : "";
            found.push_back(card.link + " " + card.assignMessage + card.compTestId + card.streakDaysMessage +
                            card.voiceRecordingResult + card.assignedDaysDeadline + urgency);
        }
        EXPECT_EQ(found, expected);
    }
};

// Today is 10 March: a deadline today or earlier is late, one to three days ahead is near, and
// four is distant. An impossible date such as 31 February leaves the card without a deadline.
// Streaks are told by the step they have reached, so 7 becomes 5 and 25 becomes 20, while 1 gets
// no card.
TEST_F(PopupTest, ACardIsMadeForWhatCanBeShown) {
    ExpectCards(theo, {
                          {"book://12", "Ms L asks you to read 'Number Nine'."},
                          {"book://999", ""},
                          {"playlist://42", ""},
                          {"test://?exp=2026-03-01", "Mar. 01. late"},
                          {"test://?exp=2026-03-10", "Mar. 10. late"},
                          {"test://?exp=2026-03-11", "Mar. 11. near"},
                          {"test://?exp=2026-03-13", "Mar. 13. near"},
                          {"test://?exp=2026-03-14", "Mar. 14. distant"},
                          {"comptest://502?exp=2026-02-31", "502"},
                          {"comptest://501", ""},  // taken
                          {"comptest://504", ""},  // another child's
                          {"streakbadge://7", "You have read 5 days in a row."},
                          {"streakbadge://25", "You have read 20 days in a row."},
                          {"streakbadge://1", ""},
                          {"streakbadge://5?exp=2026-03-14", ""},
                          {"analizedVoice://602", "90%"},
                          {"analizedVoice://602?again", ""},
                          {"analizedVoice://603", "60%"},
                          {"analizedVoice://604", "40%"},
                          {"analizedVoice://999", ""},
                      });
    const auto cards = GetCards();
    // The voice results 602, 603 and 604 are the last three cards, and the negative indexes need
    // at least that many.
    ASSERT_GE(cards.size(), 3u);
    EXPECT_EQ(cards.end()[-3].voiceRecordingMessage, "Recorded: Mar. 04");
    // Colour channels run from 0 to 1, hence the factor. The three greens belong to 90%, 60% and
    // 40%.
    EXPECT_FLOAT_EQ(cards.end()[-3].colorVoiceRecordingResult.g * 255, 174);
    EXPECT_FLOAT_EQ(cards.end()[-2].colorVoiceRecordingResult.g * 255, 195);
    EXPECT_FLOAT_EQ(cards.end()[-1].colorVoiceRecordingResult.g * 255, 70);
}

TEST_F(PopupTest, ATestIsOverOnItsLastDay) {
    ExpectCards(ines, {{"comptest://504", "504"}, {"comptest://508", ""}});
    // Only the clock moves, without another sign-in, and the card for 504 is gone one second into
    // the 13th.
    SetTime("2026-03-13T00:00:01");
    EXPECT_TRUE(GetCards().empty());
}

TEST_F(PopupTest, WhatWasShownStaysAway) {
    GiveMessages(
        theo, {{"book://12"}, {"book://12", "Once more"}, {"book://12", "From home", "Robin"}, {"test://"}});
    LogInFamily(theo);
    // Unreadable JSON must count as nothing shown yet, so all four cards are there to begin with.
    Preferences::Set("children_received_backend_notifications", "not JSON");
    // Kept across later GetCards calls, to prove that an id from an earlier model still finds its
    // message.
    const std::string outdated = GetCards().at(3).notificationGUID;
    NotificationPopupCenter::SetNotificationAsShown(GetCards().at(0).notificationGUID, false);
    NotificationPopupCenter::SetNotificationAsShown(outdated, false);
    EXPECT_EQ(GetCards().size(), 2u);

    // An entry under this older key has no link, but its sender, text, child and time fit the
    // third message, from 09:57. Of the two cards left, only "Once more" remains, and the key is
    // removed once it has been taken over.
    Preferences::Set(
        "children_received_assigns",
        R"({"items": [{"assigner": "Robin", "title": "From home", "childID": "12", "createdTime": "2026.03.10. 09:57:00"}]})");
    ASSERT_EQ(GetCards().size(), 1u);
    EXPECT_FALSE(Preferences::Has("children_received_assigns"));
    // Being shown hides a card but does not delete its notification.
    EXPECT_EQ(NotificationPopupCenter::GetAllNotifications().size(), 4u);
    SwitchUser(robin);
    EXPECT_TRUE(GetCards().empty());
}

TEST_F(PopupTest, WhatWasShownInAnotherLanguageStaysAway) {
    GiveMessages(theo, {{"book://12"}, {"test://"}});
    LogInFamily(theo);
    // Sender and title differ from the message's; child, time and link agree, and that must be
    // enough to recognise it.
    Preferences::Set(
        "children_received_backend_notifications",
        R"({"items": [{"assigner": "李老师", "title": "看！", "childID": "12", "createdTime": "2026.03.10. 09:59:00", "link": "book://12"}]})");
    ASSERT_EQ(GetCards().size(), 1u);
    EXPECT_TRUE(GetCards()[0].typeTestAssign);
}

TEST_F(PopupTest, TheInvitationToAddAChildReturnsAfterADay) {
    // Two users but a single, unreadable date: Sam, who is user 3, must be treated as not yet
    // asked.
    Preferences::Set("child_check_users", R"({"usersIds": ["9", "3"], "dateTime": ["yesterday"]})");
    LogInSam();
    // The second time is a day and one second after the first, just enough for the invitation to
    // return.
    for (const char* time : {"2026-03-10T10:00:00", "2026-03-11T10:00:01"}) {
        SetTime(time);
        ASSERT_TRUE(GetCards().at(0).typeNoChildren);
        NotificationPopupCenter::SetNotificationAsShown(GetCards().at(0).notificationGUID, true);
        EXPECT_TRUE(GetCards().empty());
    }
    // One second short of a full day since it was last shown.
    SetTime("2026-03-12T10:00:00");
    EXPECT_TRUE(GetCards().empty());
}

}  // namespace
