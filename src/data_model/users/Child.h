#pragma once

#include "data_model/catalogue/Term.h"
#include "data_model/users/AssignedPlaylist.h"
#include "data_model/users/Level.h"
#include "data_model/users/StudentData.h"
#include "data_model/users/User.h"
#include "data_model/users/UserStatistic.h"

namespace Model {

struct Child : User {
    // Seconds a day.
    static constexpr int defaultReadTimeGoal = 1200;
    static constexpr int shortestReadTimeGoal = 300;

    Record<Level> level;
    std::optional<bool> isFirstLogin;
    std::optional<std::vector<std::string>> interestedTopics;  // term ids
    std::optional<Records<Term>> hiddenLevels;
    std::optional<Records<StudentData>> studentDatas;
    std::optional<std::vector<std::string>> badges;  // ids of those earned
    std::optional<bool> weeklyReport;
    std::optional<int> age;
    std::optional<int> birthyear;
    Record<UserStatistic> statistics;
    std::optional<bool> canStartLexileSchool;
    std::optional<bool> canStartLirraPlacementTestSchool;
    std::optional<int> ability;  // from the last reading-level test, like the two below
    std::optional<int> uncertaintity;
    std::optional<DateTime> lexileTestDate;
    std::optional<bool> isVoiceRecordingEnabled;
    std::optional<int> readTimeGoal;  // as the server has it
    std::optional<Records<AssignedPlaylist>> assignedPlaylists;

    void Describe(Fields& f) override;

    // What all figures are measured by.
    int GetReadTimeGoal() const {
        return std::max(readTimeGoal.value_or(defaultReadTimeGoal), shortestReadTimeGoal);
    }
    bool CanStartLirraPlacementTestSchool() const { return canStartLirraPlacementTestSchool.value_or(true); }

    std::shared_ptr<User> MergeValues(const User* change) const override;
    void Clean(bool isUsernameChanged) override;

private:
    // The form in which the server has always been sent it.
    int GetWrittenGoal() const { return std::max(readTimeGoal.value_or(0), shortestReadTimeGoal); }
};

}  // namespace Model
