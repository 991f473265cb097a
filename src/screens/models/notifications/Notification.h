#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// One message in a list.
struct Notification : UIModelOf<Notification> {
    PROPERTY(std::string, message);
    PROPERTY(std::string, id);
    PROPERTY(std::string, createdAt);
    PROPERTY(bool, outLined);       // every other row
    PROPERTY(bool, isPlaceholder);  // an empty row that fills the list
    PROPERTY(std::string, link);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(bool, hasCoverImage);
    PROPERTY(bool, typeTestAssign);
    PROPERTY(bool, typeCompTestAssign);
    PROPERTY(bool, typeStreak);
    PROPERTY(bool, typeBookBadge);
    PROPERTY(bool, typeNoChildren);
    PROPERTY(bool, typeVoiceRecording);
    PROPERTY(bool, typeReadMore);
    PROPERTY(bool, streak2);
    PROPERTY(bool, streak5);
    PROPERTY(bool, streak10);
    PROPERTY(bool, streak20);
};

// Rows: `Notification`, the newest first.
struct Notifications : UIModelOf<Notifications> {
    PROPERTY(bool, hasNotifications);
};

// Whose messages can be shown. Rows: `Profile`.
struct NotificationCenterProfiles : UIModelOf<NotificationCenterProfiles> {
    PROPERTY(bool, onlyMainProfile);
};

}  // namespace ScreenModel
