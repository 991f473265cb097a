#pragma once

#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/IDataSender.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/IStreakBadgeProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/statistics/Tokens.h"

// Counts at every call, and stores nothing.
class StatisticProvider : public IStatisticsProvider {
public:
    struct Sources {
        const IDataSender<Model::BookReadingData>& readings;
        const IUserProvider& users;
        const IBookUserDataTable& bookUserData;
        const IDataProvider<Model::Book>& books;
        const IStreakBadgeProvider& badges;
        const IConfigDataProvider& configuration;
    };
    explicit StatisticProvider(Sources sources) : mSources(sources) {}

    std::optional<Model::UserStatistic> GetActiveStatistics() const override;
    std::optional<Model::UserStatistic> GetStatistics(const std::string& userId) const override;

    float GetStreakTime(const Model::Child* child) const override;
    int TodayStreakProgress() const override;
    int TodayStreakProgress(const std::string& userId) const override;
    float TodayGoalProgress(const std::string& userId) const override;
    int GetCurrentStreak(const std::string& userId) const override;
    Record<Model::Badge> GetStreakBadge(const std::string& userId) const override;

    float GetBookReadingProgres(const std::string& bookId, const Model::BookUserData* data) const override;
    float GetBookReadingProgres(const Model::Book* book, const Model::BookUserData* data) const override;
    float GetBookReadingProgres(const Model::Book* book, const Model::Child* user) const override;
    float GetBookReadingProgres(const std::string& bookId, const Model::BookReadingData& data) const override;
    Model::BookUserData AddReadingData(const Model::BookUserData* data,
                                       const Model::BookReadingData& readingData) const override;
    int GetLastPageVisited(const std::string& bookId) const override;

private:
    using Readings = Records<Model::BookReadingData>;

    std::optional<Model::UserStatistic> GetStatistics(const Model::Child* child) const;
    int GetStreak(const Model::Child& child, const DateTime& now) const;
    Readings GetUnsent(const Model::Child& child) const;
    Readings GetUncounted(const Model::Child& child, const Model::UserStatistic& known) const;
    Record<Model::Child> GetChild(const std::string& userId) const;
    std::vector<Tokens::StreakStep> GetStreakSteps() const;

    Sources mSources;
};
