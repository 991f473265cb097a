/*
 * Carries the reading figures of one child as plain values and lists them for `Fields`. Nothing is
 * computed here: totals, ranges and scores are held as they were set.
 */
#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// What a child has read and learnt, as the dashboards show it.
struct DashboardStat : DatabaseItem {
    // The child is named here because the base is `DatabaseItem`, which has no `userId`. `Equals`
    // therefore compares the id and the type, not the child.
    Text childId;
    // The figures start at 0, so a figure that was never set looks the same as a real zero. Counts
    // are floats too, which hold whole numbers exactly up to 16,777,216.
    float readingMinutes = 0;
    float gameMinutes = 0;
    float booksCompleted = 0;
    float booksRead = 0;
    float pagesRead = 0;
    float wordsRead = 0;
    float readTimeBeforeSchool = 0;
    float readTimeInSchool = 0;
    float readTimeAfterSchool = 0;
    float readTimeWeekend = 0;
    // Ids or names only; an empty list stands for none.
    std::vector<std::string> latestBookIds;
    std::vector<std::string> favoriteTopicIds;
    std::vector<std::string> developedSkillsets;
    float readingRangeBelow = 0;
    float readingRangeOnTarget = 0;
    float readingRangeAbove = 0;
    float newWordsLearnedTotal = 0;
    float newWordsLearnedThisMonth = 0;
    float wordsToMaster = 0;
    float booksToComplete = 0;
    float lirraScore = 0;

    void Describe(Fields& f) override {
        // Puts the id in front of the figures.
        DatabaseItem::Describe(f);
        f("childId", childId)("readingMinutes", readingMinutes)("gameMinutes", gameMinutes);
        f("booksCompleted", booksCompleted)("booksRead", booksRead)("pagesRead", pagesRead);
        f("wordsRead", wordsRead)("readTimeBeforeSchool", readTimeBeforeSchool);
        f("readTimeInSchool", readTimeInSchool)("readTimeAfterSchool", readTimeAfterSchool);
        f("readTimeWeekend", readTimeWeekend)("latestBookIds", latestBookIds);
        f("favoriteTopicIds", favoriteTopicIds)("developedSkillsets", developedSkillsets);
        f("readingRangeBelow", readingRangeBelow)("readingRangeOnTarget", readingRangeOnTarget);
        f("readingRangeAbove", readingRangeAbove)("newWordsLearnedTotal", newWordsLearnedTotal);
        f("newWordsLearnedThisMonth", newWordsLearnedThisMonth)("wordsToMaster", wordsToMaster);
        f("booksToComplete", booksToComplete)("lirraScore", lirraScore);
    }
};

}  // namespace Model
