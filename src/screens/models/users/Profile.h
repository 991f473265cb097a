#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// The card of one person.
struct Profile : UIModelOf<Profile> {
    PROPERTY(std::string, name);
    PROPERTY(std::string, username);
    PROPERTY(std::string, monogram);
    PROPERTY(std::string, id);
    PROPERTY(bool, active);           // the one who reads, or whose messages are shown
    PROPERTY(bool, dashboardActive);  // the child that the dashboard shows
    PROPERTY(bool, hasAvatar);
    PROPERTY(bool, isMainProfile);  // the account that is signed in
    PROPERTY(DynamicImage, avatarImage);
    PROPERTY(std::string, typeText);
    PROPERTY(bool, child);
    PROPERTY(bool, adult);
    PROPERTY(bool, teacher);
    PROPERTY(bool, canEditPassword);
    PROPERTY(bool, isFirst);
    PROPERTY(bool, isLast);  // the third card
    PROPERTY(std::string, level);
    PROPERTY(std::string, lexile);  // "650L"
    PROPERTY(bool, lexileTestPassed);
    PROPERTY(std::string, lexileInfoText);
    PROPERTY(std::string, lexileTestDate);
    PROPERTY(std::string, birthYear);
    PROPERTY(bool, canStartLexile);
    PROPERTY(bool, canStartPlacementTest);
    PROPERTY(bool, hasDelimeter);  // a line stands before it
};

// Rows: `Profile`, that of the account first.
struct ProfileSelector : UIModelOf<ProfileSelector> {
    PROPERTY(bool, canAddChild);
};

// Rows: `Profile`.
struct DashboardChildren : UIModelOf<DashboardChildren> {};

}  // namespace ScreenModel
