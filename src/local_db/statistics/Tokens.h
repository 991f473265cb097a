#pragma once

#include "data_model/providers/IBookUserDataTable.h"
#include "local_db/statistics/ReadingDays.h"

class BookReadingDataCollector;

// Tokens that a child has earned with readings that the server doesn't count yet.
struct Tokens {
    using Readings = ReadingDays::Readings;

    struct StreakStep {
        int days = 0;
        int tokens = 0;
    };

    int lastWeek = 0;
    int thisWeek = 0;
    int total = 0;

    // For books that `readings` have completed. Other taken readings were paid before, though the server's
    // book data may lack them.
    static Tokens CountBooks(const Readings& readings, const IDataProvider<Model::Book>& books,
                             const IBookUserDataTable& bookUserData,
                             const BookReadingDataCollector& takenReadings, const DateTime& now);

    // For the length that a streak had on each of these days.
    static Tokens CountStreaks(const std::vector<ReadingDays::ReachedDay>& days,
                               const std::vector<StreakStep>& steps, const DateTime& now);

    void Add(int points, const DateTime& earnedAt, const DateTime& now);
};
