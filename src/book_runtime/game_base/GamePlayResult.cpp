/*
 * Writes results as one line for the log, each kind adding its counts to the text of the base
 * record. A lost quiz with 3 right and 1 wrong attempt on 4 elements ends in "Fail / 3 / 1 / 4".
 */
#include "book_runtime/game_base/GamePlayResult.h"

#include "base/Numbers.h"

namespace {

std::string Join(const std::string& first, int second, int third) {
    return first + " / " + std::to_string(second) + " / " + std::to_string(third);
}

}  // namespace

std::string GamePlayResult::ToString() const { return mGameTypeId + " : " + (mStatus ? "Succes" : "Fail"); }

std::string CorrectAndWrongResult::ToString() const {
    // `Join` takes two numbers, so the third is added by hand: right, wrong, then elements.
    return Join(GamePlayResult::ToString(), mNumberOfCorrectAttempts, mNumberOfWrongAttempts) + " / " +
           std::to_string(mNumberOfElements);
}

std::string LabellingResult::ToString() const {
    return Join(GamePlayResult::ToString(), mNumberOfAttempts, mNumberOfElements);
}

std::string WordOrderingResult::ToString() const {
    return Join(GamePlayResult::ToString(), mNumberOfAttempts, mNumberOfElements);
}

std::string WordFinderResult::ToString() const {
    return Join(GamePlayResult::ToString(), mNumberOfCorrectAttempts, mNumberOfElements);
}

// The one text here that also holds a length and a storage place.
std::string VoiceRecordingResult::ToString() const {
    return GamePlayResult::ToString() + " / " + std::to_string(mNumberOfAttempts) +
           " / length: " + Numbers::ToText(mVoiceLength) + " / " + audio;
}
