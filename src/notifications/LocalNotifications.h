#pragma once

#include "data_model/Record.h"
#include "data_model/children/Notification.h"

// The two notices that the app makes itself. They are listed with the server's messages until they are read.
namespace LocalNotifications {

// A notice's id is its prefix and its user's id.
constexpr std::string_view noChildPrefix = "APPNC";
constexpr std::string_view readStreakPrefix = "APPRS";
constexpr std::string_view noChildType = "noChild";
constexpr std::string_view readStreakType = "readMore";

// Once for each grown-up who opens the library without a child.
void CheckNoChild();
Record<Model::Notification> GetNoChildNotification(const std::string& userId);
void ReadNoChildNotification(const std::string& userId);

// When a child comes for the second time in a day: the minutes that today's streak still lacks.
void CheckReadStreak();
Record<Model::Notification> GetReadStreakNotification(const std::string& userId);
void ReadReadStreakNotification(const std::string& userId);

}  // namespace LocalNotifications
