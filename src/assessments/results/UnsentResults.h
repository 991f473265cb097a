#pragma once

#include "assessments/reading_level/WebProvider.h"
#include "base/OrderedMap.h"
#include "data_model/ErrorCode.h"
#include "scene/Component.h"

// A finished reading-level test on its way into a child's account.
struct ReadingResult {
    std::string formId;
    int numberCorrect = 0;
    DateTime takenAt;                    // in UTC
    bool usesPrior = true;               // builds on the child's last result, if there is one
    std::optional<StandardScore> score;  // once the scoring service has answered

    void Describe(Fields& f) {
        f("formId", formId)("numberCorrect", numberCorrect)("takenAt", takenAt);
        f("usesPrior", usesPrior)("score", score);
    }
};

// Keeps the results of the two level tests on the disk, from their last answer until the server has them, and
// tries again every ten minutes and at each start. A child has at most one of each kind; the later one
// decides the level.
class UnsentResults : public Component {
public:
    // None for success.
    using Outcome = std::function<void(std::optional<Model::ErrorCode>)>;

    static inline Ref<UnsentResults> Instance;

    void Describe(Fields& f) override;

    void ResendSoon() { mNextTry = 0; }

    // Also gives it to the child's record on this device.
    void KeepLevel(const std::string& childId, int level);
    void SendLevel(const std::string& childId, int level, Outcome outcome);

    void KeepReading(const std::string& childId, const ReadingResult& reading);
    bool HasReading(const std::string& childId) const;
    void Score(const std::string& childId, const ReadingResult& reading, WebProvider::Scored scored);
    void SendScore(const std::string& childId, const StandardScore& score, const DateTime& takenAt,
                   Outcome outcome);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Results {
        std::optional<int> level;
        std::optional<ReadingResult> reading;
        bool isLevelNewer = false;
        bool isLevelAccepted = false;  // and only kept to follow the older score

        void Describe(Fields& f) {
            f("level", level)("reading", reading);
            f("isLevelNewer", isLevelNewer)("isLevelAccepted", isLevelAccepted);
        }
    };

    void HoldLevels();
    int GetChildCount() const { return static_cast<int>(mResults.size()); }
    Results Find(const std::string& childId) const;
    void Store(const std::string& childId, const Results& results);
    void ResendLevel(const std::string& childId);
    void ResendReading(const std::string& childId);
    void OnLevelAccepted(const std::string& childId, int level);
    void OnScoreAccepted(const std::string& childId, const DateTime& takenAt);
    void Postpone();

    float mResendInterval = 600;  // real seconds
    double mNextTry = 0;
    OrderedMap<std::string, Results> mResults;  // by child
    WebProvider mScoring;
};
