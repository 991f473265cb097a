#pragma once

#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/results/BookReadingData.h"

// Tokens that a child has earned with readings that the server doesn't count yet.
struct Tokens {
    using Readings = Records<Model::BookReadingData>;

    struct StreakStep {
        int days = 0;
        int tokens = 0;
    };

    int lastWeek = 0;
    int thisWeek = 0;
    int total = 0;

    bool IsNone() const { return lastWeek == 0 && thisWeek == 0 && total == 0; }

    // For books that `readings` have completed.
    static Tokens CountBooks(const Readings& readings, const IDataProvider<Model::Book>& books,
                             const IBookUserDataTable& bookUserData, const DateTime& now);

    // For reading on while there was no connection.
    static Tokens CountStreak(const Readings& readings, const std::vector<StreakStep>& steps,
                              const DateTime& now);
};
