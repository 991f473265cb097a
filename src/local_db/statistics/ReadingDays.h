#pragma once

#include <functional>
#include <map>

#include "data_model/results/BookReadingData.h"
#include "data_model/users/UserStatistic.h"

// A child's days of reading, counted on from what the server knows.
struct ReadingDays {
    using Readings = Records<Model::BookReadingData>;

    struct Known {
        Model::UserStatistic counted;  // the server's numbers from before the readings that are counted here
        // Its latest ones. While a reading waits for its answer, nobody knows whether they hold it. The same
        // as `counted` when none waits.
        Model::UserStatistic latest;
    };

    struct ReachedDay {
        DateTime date;
        int streak = 0;  // up to this day
    };

    Model::UserStatistic sum;         // but for the tokens of the readings
    std::map<DateTime, float> times;  // seconds, of the days that the device knows of
    std::vector<ReachedDay> reached;  // the days that count because of the readings

    // A day counts for the streak from its goal's seconds on, and a day that passed without them ends it.
    using GetGoalOn = std::function<float(const DateTime& day)>;
    static ReadingDays Count(const Known& known, const Readings& readings, const GetGoalOn& getGoalOn,
                             const DateTime& now);

    // The numbers of a day or a week that is over are not those of this one.
    static Model::UserStatistic MoveTo(const DateTime& now, Model::UserStatistic statistic);
};
