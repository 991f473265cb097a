#pragma once

#include "assessments/placement/PlacementRun.h"
#include "base/OrderedMap.h"
#include "scene/Component.h"

// The service behind the placement test: its questions, and who has taken it on this device.
class AssessmentTestsManager : public Component {
public:
    static inline Ref<AssessmentTestsManager> Instance;

    // Answers once: with the server's bank, else with the one from before. It is empty unless it is complete.
    void GetQuestionBank(std::function<void(const PlacementRun::Bank&)> callback);

    bool HasCompletedTest(const std::string& userId) const {
        return mUsersCompletedAssessmentTest.contains(userId);
    }
    void AddAndSaveLevelHistory(const std::string& userId, int level);

protected:
    void OnCreate() override;

private:
    void LoadHistory();
    void SaveHistory() const;

    OrderedMap<std::string, int> mUsersCompletedAssessmentTest;
    OrderedMap<std::string, std::string> mUsersAssessmentTestResults;
    PlacementRun::Bank mAsmtQuestions;
};
