/*
 * Holds the cards that pop up over the library, and two small models for messages about new
 * assignments. One card type serves all kinds: the type flags say which it is, and many of the
 * other fields concern one kind alone, so look at the flag before reading them.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// A card that pops up over the library.
struct NotificationPopupData : UIModelOf<NotificationPopupData> {
    // The kind is spread over flags instead of an enum, so the type itself does not prevent a card
    // with none or several.
    PROPERTY(bool, typeBookAssign);
    PROPERTY(bool, typeTestAssign);
    PROPERTY(bool, typeCompTestAssign);
    PROPERTY(bool, typeStreak);
    PROPERTY(bool, typeAppRating);  // no query sets it
    PROPERTY(bool, typeNoChildren);
    PROPERTY(bool, typeVoiceRecording);
    PROPERTY(Color, backgroundColor);
    PROPERTY(std::string, assignMessage);
    PROPERTY(std::string, bookId);
    PROPERTY(std::string, streakDaysMessage);
    // The same steps of 2, 5, 10 and 20 days as in Notification and DashboardStatistics; a further
    // step would need a flag in each.
    PROPERTY(bool, streak2);
    PROPERTY(bool, streak5);
    PROPERTY(bool, streak10);
    PROPERTY(bool, streak20);
    PROPERTY(std::string, assignedDaysRemaining);  // no query sets it
    PROPERTY(std::string, assignedDaysDeadline);
    PROPERTY(bool, deadlineDistant);
    PROPERTY(bool, deadlineNear);
    PROPERTY(bool, deadlineLate);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(std::string, link);
    // Changing how it is composed would make cards that were already shown look new.
    PROPERTY(std::string, linkAndAssigner);  // by which it is remembered as shown
    PROPERTY(std::string, streakMessage);
    PROPERTY(std::string, notificationGUID);  // while it is shown
    PROPERTY(std::string, voiceRecordingResult);
    PROPERTY(Color, colorVoiceRecordingResult);
    PROPERTY(bool, evaluationAI);
    PROPERTY(bool, evaluationTeacher);
    PROPERTY(std::string, voiceRecordingMessage);
    PROPERTY(std::string, voiceRecordingId);
    PROPERTY(std::string, compTestId);
};

// Rows: `NotificationPopupData`.
struct NotificationPopups : UIModelOf<NotificationPopups> {};

struct NewBookAssigment : UIModelOf<NewBookAssigment> {
    PROPERTY(std::string, assignMessage);
    PROPERTY(bool, hasMore);
};

struct NewTestAssigment : UIModelOf<NewTestAssigment> {
    PROPERTY(std::string, assignMessage);
};

}  // namespace ScreenModel
