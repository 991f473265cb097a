/*
 * Declares the provider that answers questions about a child's reading: statistics, streaks, daily
 * goal, reading times and progress in a book. It owns none of its data but reads it through the
 * references bundled in `Sources`. Private helpers gather a child's readings and reached days into
 * a `Count` or look up one child or book. The mutable members hold queued readings grouped by book
 * and child, so even const calls may change state.
 */
#pragma once

#include <unordered_map>

#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/IStreakBadgeProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/statistics/Tokens.h"

// `Sources` only refers to this class and the next one, so their names suffice here; code that
// calls their methods needs the full headers.
class BookReadingDataCollector;
template <class T>
class DatabaseSenderTable;

// Counts at every call.
class StatisticProvider : public IStatisticsProvider {
public:
    // Everything in here is a reference, so each source must outlive the provider. References
    // can't be reseated either, which leaves the provider without assignment.
    struct Sources {
        const DatabaseSenderTable<Model::BookReadingData>& readings;
        const BookReadingDataCollector& takenReadings;
        const IUserProvider& users;
        const IBookUserDataTable& bookUserData;
        const IDataProvider<Model::Book>& books;
        const IStreakBadgeProvider& badges;
        const IConfigDataProvider& configuration;
    };
    explicit StatisticProvider(Sources sources) : mSources(sources) {}

    // The optional lets a caller tell missing statistics from statistics that are all zero.
    std::optional<Model::UserStatistic> GetStatistics(const std::string& userId) const override;

    float GetStreakTime(const Model::Child* child) const override;
    float TodayGoalProgress(const std::string& userId) const override;
    int GetCurrentStreak(const std::string& userId) const override;
    std::map<DateTime, float> GetReadTimes(const std::string& userId) const override;
    Record<Model::Badge> GetStreakBadge(const std::string& userId) const override;

    float GetBookReadingProgres(const std::string& bookId, const Model::BookUserData* data) const override;
    // With a book pointer as first argument, a bare `nullptr` as second one is ambiguous between
    // this overload and the one for a child, so pass a typed pointer.
    float GetBookReadingProgres(const Model::Book* book, const Model::BookUserData* data) const override;
    float GetBookReadingProgres(const Model::Book* book, const Model::Child* user) const override;
    float GetBookReadingProgres(const std::string& bookId, const Model::BookReadingData& data) const override;
    bool HasJustFinished(const Model::Book& book, const Model::Child& child) const override;
    Record<Model::BookUserData> MergeBookUserData(const std::string& bookId, const std::string& childId,
                                                  Record<Model::BookUserData> counted) const override;
    // Returns a new value and takes both inputs as const, so the caller has to keep the result for
    // the reading to have an effect.
    Model::BookUserData AddReadingData(const Model::BookUserData* data,
                                       const Model::BookReadingData& readingData) const override;
    int GetLastPageVisited(const std::string& bookId) const override;

private:
    using Readings = Records<Model::BookReadingData>;

    struct Count {
        ReadingDays::Known known;
        Readings readings;  // that its first numbers lack
        ReadingDays days;
    };
    Count CountReadings(const Model::Child& child) const;
    Record<Model::BookUserData> GetCounted(const Model::Book& book, const Model::Child& child) const;
    Record<Model::Child> GetChild(const std::string& userId) const;
    std::vector<Tokens::StreakStep> GetStreakSteps() const;

    // Gives a reference rather than a copy, so don't hold it across calls that may renew the
    // queue's map.
    const Readings& GetQueued(const std::string& bookId, const std::string& childId) const;

    Sources mSources;
    // Shared ownership keeps these readings alive, so no new reading can turn up at the address of
    // one that is still listed.
    mutable std::vector<std::shared_ptr<Model::BookReadingData>> mSortedQueue;  // that the map was made from
    mutable std::unordered_map<std::string, Readings> mQueuedByBook;            // by book and child
};
