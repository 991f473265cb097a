#pragma once

#include "data_model/results/BookReadingData.h"
#include "data_model/users/UserStatistic.h"

// Days of reading, counted on from what the server knows.
namespace ReadingDays {

using Readings = Records<Model::BookReadingData>;

constexpr float streakTime = 1200;  // seconds that make a day count, for a child without a goal

// Those of a child's unsent readings that its statistic can't hold: what is still in the queue, whenever it
// began, and what began after the statistic was made. `unsent` begins with the child's part of `queued`, in
// the same order.
Readings SelectUncounted(const Model::UserStatistic& statistic, Readings unsent, const Readings& queued);

// The server's numbers with readings of the same child that they don't count. A day counts for the streak
// from `goal` seconds on, and a day that passed without them ends it. The times of a day or a week that is
// over are not those of this one.
Model::UserStatistic Merge(const Model::UserStatistic& statistic, const Readings& readings, float goal,
                           const DateTime& now);

}  // namespace ReadingDays
