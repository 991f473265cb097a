#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// The library's top bar.
struct LibraryData : UIModelOf<LibraryData> {
    PROPERTY(bool, hasLevelSelector);
    PROPERTY(bool, hasNotificationIcon);
    PROPERTY(bool, hasNotificationCount);
    PROPERTY(std::string, notificationCount);
    PROPERTY(float, topMenuOffset);  // room for the bell and its number
    PROPERTY(float, dailyGoalProgress);
};

}  // namespace ScreenModel
