#pragma once

#include <map>

#include "data_model/catalogue/Badge.h"
#include "data_model/children/BookUserData.h"
#include "data_model/results/BookReadingData.h"
#include "data_model/users/Child.h"

// What a child has read so far: the server's numbers, and what was read since. Progress is a share from 0
// to 1.
class IStatisticsProvider {
public:
    virtual ~IStatisticsProvider() = default;

    // Nothing for users that are no children of this account.
    virtual std::optional<Model::UserStatistic> GetStatistics(const std::string& userId) const = 0;

    // How many seconds a day count as a day of reading.
    virtual float GetStreakTime(const Model::Child* child) const = 0;
    virtual float TodayGoalProgress(const std::string& userId) const = 0;
    virtual int GetCurrentStreak(const std::string& userId) const = 0;
    // Seconds by day, of today and the days with readings that the server may not count yet.
    virtual std::map<DateTime, float> GetReadTimes(const std::string& userId) const = 0;
    virtual Record<Model::Badge> GetStreakBadge(const std::string& userId) const = 0;

    virtual float GetBookReadingProgres(const std::string& bookId, const Model::BookUserData* data) const = 0;
    virtual float GetBookReadingProgres(const Model::Book* book, const Model::BookUserData* data) const = 0;
    // With the readings that the server doesn't count yet.
    virtual float GetBookReadingProgres(const Model::Book* book, const Model::Child* user) const = 0;
    virtual float GetBookReadingProgres(const std::string& bookId,
                                        const Model::BookReadingData& data) const = 0;
    // Whether it was those that have completed the book.
    virtual bool HasJustFinished(const Model::Book& book, const Model::Child& child) const = 0;
    // What a child did with a book, with the readings that the server doesn't count yet, sent or not.
    virtual Record<Model::BookUserData> MergeBookUserData(const std::string& bookId,
                                                          const std::string& childId,
                                                          Record<Model::BookUserData> counted) const = 0;
    // The record, if any, with one more reading.
    virtual Model::BookUserData AddReadingData(const Model::BookUserData* data,
                                               const Model::BookReadingData& readingData) const = 0;
    virtual int GetLastPageVisited(const std::string& bookId) const = 0;  // by the active user
};
