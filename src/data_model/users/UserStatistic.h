#pragma once

#include "data_model/DatabaseItem.h"
#include "data_model/results/NotedTime.h"

namespace Model {

// What the server has counted of a child's reading up to `date`. Times are in seconds.
struct UserStatistic : DatabaseItem {
    Text userId;
    int totalTokenCount = 0;
    int lastWeekTokenCount = 0;
    int thisWeekTokenCount = 0;
    int rewardTokens = 0;  // bonus of the present streak, counted on the device
    float todayReadTime = 0;
    float thisWeekReadTime = 0;
    float totalReadTime = 0;
    int currentStreak = 0;
    int lastMonthStreak = 0;
    int longesStreak = 0;
    NotedTime date;  // on the clock of this device when they arrived
    std::vector<std::string> claimedPlaylistIds;

    void Describe(Fields& f) override;

    // To count on from: without its id and bonus.
    UserStatistic Copy() const;
};

}  // namespace Model
