/*
 * Turns the active child's new messages into cards, and adds the invitation to add a child when
 * that is due. CreateCardFor picks a builder by the beginning of the link; a builder that finds
 * nothing to show returns null, and its message is skipped. The finished model is also handed to
 * NotificationPopupCenter before it is returned.
 */
#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/FixedPoint.h"
#include "base/Guid.h"
#include "base/Unicode.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "data_model/catalogue/Book.h"
#include "data_model/children/CompTest.h"
#include "local_db/LocalData.h"
#include "notifications/NotificationLink.h"
#include "notifications/NotificationPopupCenter.h"
#include "notifications/popups/NoChildrenCard.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/models/notifications/NotificationPopups.h"
#include "session/Deadline.h"

namespace {

using Card = ScreenModel::NotificationPopupData;
using Message = NotificationPopupCenter::NotificationData;

// Takes channels from 0 to 255 and scales them to the range from 0 to 1: 210 becomes about 0.82.
constexpr Color Rgb(float red, float green, float blue) { return {red / 255, green / 255, blue / 255}; }

constexpr Color white = Rgb(255, 255, 255);
constexpr Color voiceBackground = Rgb(210, 193, 248);

struct StreakStep {
    int days;
    // Points to the member of the card that this step switches on, so one table serves all steps.
    bool Card::*flag;
    std::string_view praise;
    Color background;
};
// The order must fall from the longest streak to the shortest, because the search takes the first
// step that is reached. Twelve days match the step of 10; in rising order they would already stop
// at 2.
constexpr std::array streakSteps{
    StreakStep{20, &Card::streak20, "superstar_noti", Rgb(254, 236, 145)},
    StreakStep{10, &Card::streak10, "congratulations_noti", Rgb(228, 212, 255)},
    StreakStep{5, &Card::streak5, "hooray_noti", Rgb(152, 240, 225)},
    StreakStep{2, &Card::streak2, "well_done_noti", Rgb(184, 242, 255)},
};

std::string Translate(std::string_view id) { return TranslationManager::GetTranslation(id); }

std::shared_ptr<Card> CreateCard(bool Card::*kind, Color background) {
    auto card = std::make_shared<Card>();
    (*card).*kind = true;
    card->backgroundColor = background;
    // The guid is new for each card, so the same message gets another one whenever the query runs
    // again.
    card->notificationGUID = CreateGuid();
    return card;
}

// Shared by books, level tests and comp tests. Without an expiry date the card carries neither
// urgency nor a date.
std::shared_ptr<Card> CreateAssignmentCard(bool Card::*kind, const Message& message) {
    auto card = CreateCard(kind, white);
    if (!message.expirationDate) return card;
    const Deadline deadline(*message.expirationDate);
    deadline.SetUrgency(*card);
    card->assignedDaysDeadline = deadline.GetDateText();
    return card;
}

std::shared_ptr<Card> CreateBookCard(const Message& message) {
    const auto book = LocalData::FindAssignedBook(message.bookId.value_or(""));
    if (!book) return nullptr;
    auto card = CreateAssignmentCard(&Card::typeBookAssign, message);
    card->bookId = *message.bookId;
    card->assignMessage = Wording::Fill(
        "popup_book_assigned", {message.assigner, Translate("assigned_you"), book->title.value_or("")});
    card->coverImage = Query::GetCoverImage(*book);
    return card;
}

// A test with results is done. One that ends on the 5th is last offered on the 4th, as the end
// must lie after today; without a readable end date it stays open.
bool CanBeTaken(const Model::CompTest& test) {
    if (test.results && !test.results->empty()) return false;
    const auto end = DateTime::Parse(test.exp.value_or(""));
    return !end || end->GetDate() > Clock::GetNow().GetDate();
}

std::shared_ptr<Card> CreateCompTestCard(const Message& message) {
    const std::string id = NotificationLink::GetId(message.link, NotificationLink::compTest);
    // The id from the link is text, so the number in the table is turned into text for the
    // comparison. The child has to match too, as the same test may be given to several children.
    const auto test = LocalData::compTestsTable().SelectItem([&](const Model::CompTest& each) {
        return each.userId == message.childID && std::to_string(each.testId) == id;
    });
    if (!test || !CanBeTaken(*test)) return nullptr;
    auto card = CreateAssignmentCard(&Card::typeCompTestAssign, message);
    card->compTestId = id;
    return card;
}

std::shared_ptr<Card> CreateStreakCard(const Message& message) {
    // A link without a readable count stands for 0 days, which is below the smallest step and
    // gives no card.
    const auto days = NotificationLink::GetStreakDays(message.link).value_or(0);
    const auto step = std::ranges::find_if(streakSteps, [&](const auto& each) { return days >= each.days; });
    if (step == streakSteps.end()) return nullptr;
    auto card = CreateCard(&Card::typeStreak, step->background);
    (*card).*step->flag = true;
    card->streakMessage = Translate(step->praise);
    // The card names the step and not the child's own count: a streak of 12 days is praised as 10.
    card->streakDaysMessage = Translate("you_achieved_a") + " " + std::to_string(step->days) + " " +
                              Translate("day_reading_streak");
    return card;
}

std::shared_ptr<Card> CreateVoiceCard(const Message& message) {
    const auto book = LocalData::bookTable().GetById(message.bookId.value_or(""));
    if (!book) return nullptr;
    // A recording without a result is shown with 0%.
    const float score = message.voiceRecordingResult.value_or(0);
    auto card = CreateCard(&Card::typeVoiceRecording, voiceBackground);
    card->bookId = *message.bookId;
    card->coverImage = Query::GetCoverImage(*book);
    card->voiceRecordingId = message.voiceRecordingId.value_or("");
    if (const auto& time = message.voiceRecordingDateTime)
        card->voiceRecordingMessage =
            Wording::Fill("popup_recorded_on",
                          {Translate("time_of_recording"), Wording::Date("date_day", time->ToLocal())});
    // A score of 0.876 becomes "88%", while the colour is chosen from the unrounded score.
    card->voiceRecordingResult = ToFixedPoint(std::round(score * 100), 0) + "%";
    card->colorVoiceRecordingResult = Query::GetScoreColor(score);
    card->evaluationTeacher = true;
    return card;
}

// None for a message that no card can show.
std::shared_ptr<Card> CreateCardFor(const Message& message) {
    // The lower-case copy serves only to compare the beginnings. The builders read the message's
    // own link, so ids keep their capitals.
    const std::string link = Unicode::ToLower(message.link);
    if (link.starts_with(NotificationLink::book)) return CreateBookCard(message);
    if (link.starts_with(NotificationLink::levelTest))
        return CreateAssignmentCard(&Card::typeTestAssign, message);
    if (link.starts_with(NotificationLink::compTest)) return CreateCompTestCard(message);
    if (link.starts_with(NotificationLink::streakBadge)) return CreateStreakCard(message);
    // The link needn't be compared here, since GetAllNotifications sets voiceRecordingId only for
    // links to a recording.
    return message.voiceRecordingId ? CreateVoiceCard(message) : nullptr;
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::NotificationPopups> NewNotificationPopups() {
    auto model = std::make_shared<ScreenModel::NotificationPopups>();
    for (const Message& message : NotificationPopupCenter::GetNewNotifications()) {
        const auto card = CreateCardFor(message);
        if (!card) continue;
        // Set for each card that stems from a message. The invitation below gets no link, and
        // NotificationPopup::Open takes an empty link as the wish to add a child.
        card->link = message.link;
        card->linkAndAssigner = message.GetLinkAndAssigner();
        model->items.push_back(card);
    }
    // The invitation is added after the loop, so it comes behind all messages.
    if (NoChildrenCard::IsDue()) model->items.push_back(CreateCard(&Card::typeNoChildren, white));
    NotificationPopupCenter::AddShownNotifications(*model);
    return model;
}
REGISTER_QUERY(NewNotificationPopups, ScreenModel::NotificationPopupData);

}  // namespace Query
