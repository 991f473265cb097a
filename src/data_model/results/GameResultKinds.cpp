/*
 * Describes the counters of the game kinds and rates games that count right and wrong attempts.
 * The names in GetCounters must match those given in Describe, since CheckClean searches the
 * stored text for them.
 */
#include "data_model/results/GameResultKinds.h"

namespace Model {

void CorrectAndWrongResult::Describe(Fields& f) {
    GamePlayResult::Describe(f);
    f("numberOfElements", numberOfElements)("numberOfCorrectAttempts", numberOfCorrectAttempts);
    f("numberOfWrongAttempts", numberOfWrongAttempts);
}

std::optional<float> CorrectAndWrongResult::GetGrossSuccess() const {
    const auto correct = static_cast<float>(numberOfCorrectAttempts);
    const float attempts = correct + static_cast<float>(numberOfWrongAttempts);
    if (!status || numberOfElements == 0 || attempts == 0) return {};
    // The share of elements solved times the share of attempts that were right: 4 elements with 4
    // right and 1 wrong give 1 * 0.8 = 0.8. With 6 right on 4 elements and none wrong it would be
    // 1.5, hence the clamp.
    return std::clamp(correct / static_cast<float>(numberOfElements) * (correct / attempts), 0.0f, 1.0f);
}

std::vector<std::string> CorrectAndWrongResult::GetCounters() const {
    return {"numberOfElements", "numberOfCorrectAttempts", "numberOfWrongAttempts"};
}

void WordFinderResult::Describe(Fields& f) {
    GamePlayResult::Describe(f);
    f("numberOfCorrectAttempts", numberOfCorrectAttempts)("numberOfElements", numberOfElements);
}

std::vector<std::string> WordFinderResult::GetCounters() const {
    return {"numberOfCorrectAttempts", "numberOfElements"};
}

void VoiceRecordingResult::Describe(Fields& f) {
    GamePlayResult::Describe(f);
    f("numberOfAttempts", numberOfAttempts)("audio", audio);
}

}  // namespace Model
