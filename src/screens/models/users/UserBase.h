#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// A person as screens show them, and what they may do.
struct UserBase : UIModelOf<UserBase> {
    PROPERTY(std::string, name);
    PROPERTY(std::string, username);
    PROPERTY(std::string, email);  // of grown-ups: their user name
    PROPERTY(std::string, id);
    PROPERTY(std::string, monogram);  // initials
    PROPERTY(std::string, ability);   // from the reading-level test
    PROPERTY(std::string, uncertainty);
    PROPERTY(std::string, lexileTestDateTime);
    PROPERTY(bool, hasAvatar);
    PROPERTY(DynamicImage, avatarImage);
    PROPERTY(bool, hasChildren);
    PROPERTY(bool, loggedIn);
    PROPERTY(bool, child);
    PROPERTY(bool, adult);  // a grown-up who is no teacher
    PROPERTY(bool, teacher);
    PROPERTY(float, dailyGoalPercentage);     // the streak in days, in spite of its name
    PROPERTY(float, dailyGoalMinPercentage);  // today's share of the goal, 0 to 1
    PROPERTY(bool, dailyGoalMinCompleted);
    PROPERTY(int, tokens);
    PROPERTY(int, rewardTokens);
    PROPERTY(int, dayStreak);
    PROPERTY(bool, canAddChild);
    PROPERTY(bool, onIosOrAndroid);
    PROPERTY(bool, onMobile);  // the phone layout
    PROPERTY(bool, onAndroid);
    PROPERTY(bool, onIos);
    PROPERTY(bool, onUWP);
    PROPERTY(bool, onQuvo);
    PROPERTY(bool, canStartLexile);
    PROPERTY(bool, canStartPlacementTest);
    PROPERTY(bool, isOfflineAvailable);
    PROPERTY(bool, isTabsAvailable);
    PROPERTY(bool, isCloseButtonAvailable);
    PROPERTY(bool, isUserDataAvailable);
    PROPERTY(bool, isUserDataModifiable);
    PROPERTY(bool, isDashboardAvailable);
    PROPERTY(bool, isBookViewRestricted);  // a link has led to one book alone
    PROPERTY(bool, isSimilarBooksAvailable);
    PROPERTY(bool, isContinueTabAvailable);
    PROPERTY(bool, isInterestAndFavouriteTabAvailable);
    PROPERTY(bool, isAppIntroAvailable);
    PROPERTY(bool, canDeleteAccount);
    PROPERTY(bool, isSampleBooksTabAvailable);
    PROPERTY(bool, isVoiceRecordingEnabled);
    PROPERTY(bool, onLinux);
    PROPERTY(bool, hideStorageDetails);
    PROPERTY(std::string, mobileNumber);
    PROPERTY(bool, hasMobileNumber);
    PROPERTY(bool, hasEmailAdded);
};

struct ActiveUserModel : UIModelOf<ActiveUserModel, UserBase> {};

struct LoggedInUser : UIModelOf<LoggedInUser, UserBase> {};

}  // namespace ScreenModel
