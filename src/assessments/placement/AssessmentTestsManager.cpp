/*
 * Supplies the placement test with questions and keeps each user's latest level in the
 * preferences. GetQuestionBank holds on to the last complete bank in memory, which serves again
 * when a request fails. The history is read once on creation and written back whole after each new
 * level.
 */
#include "assessments/placement/AssessmentTestsManager.h"

#include "api/endpoints/EndpointProvider.h"
#include "assessments/results/StoredJson.h"
#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AssessmentTestsManager);

namespace {

constexpr const char* completedKey = "PN_usersCompletedAssessmentTest";
constexpr const char* resultsKey = "PN_usersAssessmentTestResults";
constexpr const char* savedAtKey = "PN_usersLocalTestDataLastUpdatedAt";
constexpr int daysToKeepResults = 5;

}  // namespace

void AssessmentTestsManager::OnCreate() {
    // The first instance stays; a later one destroys itself before it reads anything.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    LoadHistory();
}

void AssessmentTestsManager::GetQuestionBank(std::function<void(const PlacementRun::Bank&)> callback) {
    const Ref self(this);
    EndpointProvider::AssessmentQuestionEndpoint().GetItems(
        [self, callback](PlacementRun::Bank bank, Translations::Lang) {
            if (!self) return;
            // An incomplete bank counts as none and also replaces the one from before. Only a
            // failed request, below, falls back on the earlier bank.
            self->mAsmtQuestions = PlacementRun::IsComplete(bank) ? std::move(bank) : PlacementRun::Bank();
            callback(self->mAsmtQuestions);
        },
        [self, callback](const std::string& message, Model::ErrorCode code) {
            LogWarning("API Error in AssessmentTestsManager :\nMessage:\n" + message + "\nCode :\n" +
                       Model::GetName(code));
            if (self) callback(self->mAsmtQuestions);
        },
        Translations::Lang::en);
}

void AssessmentTestsManager::AddAndSaveLevelHistory(const std::string& userId, int level) {
    // The key alone marks a user as done, while the result below is overwritten by each new test.
    if (!HasCompletedTest(userId)) mUsersCompletedAssessmentTest[userId] = 1;
    mUsersAssessmentTestResults[userId] = std::to_string(level);
    SaveHistory();
}

void AssessmentTestsManager::LoadHistory() {
    ReadStoredJson(completedKey, mUsersCompletedAssessmentTest);
    ReadStoredJson(resultsKey, mUsersAssessmentTestResults);

    const auto savedAt = DateTime::Parse(Preferences::GetText(savedAtKey));
    // Without a readable date nothing is removed. A save at noon on the 1st passes this check
    // until just before noon on the 6th.
    if (!savedAt || savedAt->AddDays(daysToKeepResults) > Clock::GetNow()) return;
    Preferences::Remove(resultsKey);
    Preferences::Remove(savedAtKey);
}

void AssessmentTestsManager::SaveHistory() const {
    Preferences::Set(completedKey, Json::Write(mUsersCompletedAssessmentTest));
    Preferences::Set(resultsKey, Json::Write(mUsersAssessmentTestResults));
    // One date serves all users, so a new level for one of them renews it for the others too.
    Preferences::Set(savedAtKey, Clock::GetNow().ToBritish());
}
