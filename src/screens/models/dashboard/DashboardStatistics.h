/*
 * Holds the figures of a child's reading dashboard, nearly all as finished text, so that a screen
 * has nothing left to calculate or format. Floats and flags stand beside some of the texts.
 * Nothing here derives one field from another, so whatever fills the model has to keep them in
 * step.
 */
#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// A child's reading in figures. Rows: `ShelfBook`, its latest books.
struct DashboardStatistics : UIModelOf<DashboardStatistics> {
    PROPERTY(std::string, thisWeekTokenCount);
    PROPERTY(std::string, lastWeekTokenCount);
    PROPERTY(std::string, totalTokenCount);
    PROPERTY(std::string, todayReadTime);
    PROPERTY(std::string, todayReadTimePlain);
    PROPERTY(std::string, currentStreak);
    PROPERTY(std::string, currentStreakLabel);  // the same, but with the plural for 0
    // The streak is told as text and as these flags; a change of one needs a change of the others.
    PROPERTY(bool, noDayStreak);
    PROPERTY(bool, twoDayStreak);
    PROPERTY(bool, fiveDayStreak);
    PROPERTY(bool, tenDayStreak);
    PROPERTY(bool, twentyDayStreak);
    PROPERTY(std::string, totalReadTime);
    PROPERTY(std::string, totalBadges);
    PROPERTY(std::string, readingMinutes);
    PROPERTY(std::string, gameMinutes);
    PROPERTY(std::string, booksCompleted);
    PROPERTY(std::string, booksRead);
    PROPERTY(std::string, pagesRead);
    PROPERTY(std::string, wordsRead);
    PROPERTY(std::string, readingRangeBelow);
    PROPERTY(std::string, readingRangeOnTarget);
    PROPERTY(std::string, readingRangeAbove);
    PROPERTY(std::string, newWordsLearnedTotal);
    PROPERTY(std::string, newWordsLearnedThisMonth);
    PROPERTY(std::string, wordsToMaster);
    PROPERTY(std::string, booksToComplete);
    PROPERTY(std::string, levelProgressTitle);
    // Comparisons with not-a-number are false, so a clamp lets it through; test for it before
    // using it as a size.
    PROPERTY(float, levelProgress);  // 0 to 1; not a number for a level without books
    PROPERTY(std::string, levelProgressPercentage);
    PROPERTY(bool, levelProgressOnLeft);
    // With this set, an empty or zero figure does not mean that the child has read nothing.
    PROPERTY(bool, isOffline);      // the server's figures are missing
    PROPERTY(bool, isMyDashboard);  // the child itself looks at it
    PROPERTY(bool, hasLatestBooks);
    PROPERTY(std::string, badgeClaimText);
    PROPERTY(std::string, lirraScore);
    PROPERTY(float, lirraScoreFill);
    PROPERTY(std::string, longestStreak);
    PROPERTY(std::string, longestStreakLabel);
    // The same steps as for the current streak, but without a flag for no streak at all.
    PROPERTY(bool, longestTwoDayStreak);
    PROPERTY(bool, longestFiveDayStreak);
    PROPERTY(bool, longestTenDayStreak);
    PROPERTY(bool, longestTwentyDayStreak);
    PROPERTY(std::string, readTimeGoal);
    PROPERTY(float, readTimeGoalMinutes);
};

}  // namespace ScreenModel
