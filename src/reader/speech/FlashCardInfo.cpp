/*
 * Turns the answer of a speech service into one of three exclusive views: working, result or
 * failure. FindError sorts the answers without a usable score from the others; ShowResult rescales
 * points to percent, and ShowError picks a text and a group of objects. Both go through ShowOnly,
 * which also hides the groups left from the state before, so a group must be switched on after
 * that call, not ahead of it.
 */
#include "reader/speech/FlashCardInfo.h"

#include <array>
#include <cmath>

#include "base/Unicode.h"
#include "games/flash_cards/SpeachaceResponse.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

REGISTER_COMPONENT(FlashCardInfo);

using enum FlashCardInfo::ErrorType;

namespace {

// In the order of the errors.
constexpr std::array errorTextIds{
    "unknown_error_please_try_again",
    "network_error_please_try_again",
    "no_server_response_error_please_try_again",
    "no_speech_was_recorded_please_try_again",
    "the_recording_was_incomplete_please_try_again",
    "please_try_again_with_the_specified_words",
    "flashcard_underscore",
    "speechace_error_background_noise",
    "speechace_error_other",
    "flashcard_no_microphone",
    "something_went_wrong_try_again",
};

// The class is judged before the score, and only CORRECT gets as far as the points. There 70
// points come to 0 % and give UnderScore, while 71 come to 3 % and pass as no error.
std::optional<FlashCardInfo::ErrorType> HandleSpeechAnalysisFidelityResponse(
    const SpeachaceResponse& response) {
    const std::string fidelity = response.GetFidelityClass();
    if (fidelity == "NO_SPEECH") return NoSpeech;
    if (fidelity == "INCOMPLETE") return Incomplete;
    if (fidelity == "FREE_SPEAK") return FreeSpeech;
    if (fidelity != "CORRECT") return Unknown;
    if (!response.text_score) return NoResponse;
    if (FlashCardInfo::ReQuantization(response.text_score->GetQualityScore()) <= 0) return UnderScore;
    return std::nullopt;
}

FlashCardInfo::ErrorType HandleSpeechAnalysisErrorResponse(const SpeachaceResponse& response) {
    // Lower case on both sides, so the comparisons below hold however the message is capitalised.
    const std::string message = Unicode::ToLower(response.short_message);
    if (message.empty()) return NoResponse;
    if (message == "no_microphone") return NoMic;
    if (message == "error_no_speech" || message == "error_word_alignment") return BackgroundNoise;
    return ApiHandlingError;
}

}  // namespace

void FlashCardInfo::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("rootWorking", mRootWorking)("rootResult", mRootResult)("rootFailed", mRootFailed);
    fields("objectsGood", mObjectsGood)("objectsAverage", mObjectsAverage)("objectsBad", mObjectsBad);
    fields("objectsNotHeard", mObjectsNotHeard)("objectsFailed", mObjectsFailed);
    fields("textScore", mTextScore)("colors", mColors)("textFailedReason", mTextFailedReason);
    fields("itemTemplate", mItemPrefab)("itemRoot", mItemRoot);
    fields.Operation("Close", &FlashCardInfo::Close);
}

void FlashCardInfo::TellNames(NameCheck& check) const {
    for (const char* id : errorTextIds) check.TextId(id);
}

// What an answer comes to

std::optional<FlashCardInfo::ErrorType> FlashCardInfo::FindError(const SpeachaceResponse* aResponse) {
    if (!aResponse) return NetworkError;
    if (aResponse->GetFidelityClass().empty()) return HandleSpeechAnalysisErrorResponse(*aResponse);
    return HandleSpeechAnalysisFidelityResponse(*aResponse);
}

std::string FlashCardInfo::GetErrorText(ErrorType aError) {
    // The number of the error is the index, so the array has to grow and be reordered together
    // with ErrorType: NetworkError is 1 and takes the second text. A number past the end makes
    // at() throw.
    return TranslationManager::GetTranslation(errorTextIds.at(static_cast<std::size_t>(aError)));
}

int FlashCardInfo::ReQuantization(int val) {
    if (val < 70) return 0;
    // Spreads 70 to 100 over 0 to 100: 85 points are 15 / 30, so 50 %, and 99 points round to 97
    // %. More than 100 points are held at 100 % by the next line.
    const float percent = std::nearbyint(static_cast<float>(val - 70) / 30 * 100);
    return percent >= 99 ? 100 : static_cast<int>(percent);
}

// The three states

void FlashCardInfo::ShowWorking() { ShowOnly(mRootWorking); }

void FlashCardInfo::ShowResult(const SpeachaceResponse* aResult) {
    // The rows of the answer before go first, even if this one has no score and ends as an error.
    Parts::DestroyAll(mItems);
    if (!aResult || !aResult->text_score) return ShowError(NoResponse);
    for (const auto& word : aResult->text_score->word_score_list) {
        auto* row = SceneObject::Copy(mItemPrefab, mItemRoot.Get()).Get<FlashCardWordScore>();
        row->Setup(word.word, ReQuantization(word.quality_score));
        mItems.emplace_back(row);
    }
    // The total is rescaled from the answer's own overall score, not averaged from the rows above.
    const int score = ReQuantization(aResult->text_score->GetQualityScore());
    mTextScore->SetText(std::to_string(score) + "%");
    mTextScore->SetColor(mColors.Of(score));
    ShowOnly(mRootResult);
    ShowBand(GetScoreBand(score));
}

void FlashCardInfo::ShowError(ErrorType aError) {
    mTextFailedReason->SetText(GetErrorText(aError));
    ShowOnly(mRootFailed);
    // Relies on the order of ErrorType: NoSpeech to BackgroundNoise are 3 to 7, with Incomplete,
    // FreeSpeech and UnderScore between them. NetworkError (1) and NoMic (9) fall outside and show
    // mObjectsFailed. A value inserted into that range joins the first group.
    const bool isNotHeard = aError >= NoSpeech && aError <= BackgroundNoise;
    Parts::Show(isNotHeard ? mObjectsNotHeard : mObjectsFailed, true);
}

void FlashCardInfo::Close() { GetObject().SetActive(false); }

void FlashCardInfo::ShowOnly(const Ref<SceneObject>& aState) {
    for (const auto& state : {mRootWorking, mRootResult, mRootFailed}) Parts::Show(state, state == aState);
    Parts::Show(mObjectsNotHeard, false);
    Parts::Show(mObjectsFailed, false);
    ShowBand(std::nullopt);
}

// An empty band equals none of the three, so passing none hides all the groups.
void FlashCardInfo::ShowBand(std::optional<ScoreBand> aBand) {
    Parts::Show(mObjectsGood, aBand == ScoreBand::Good);
    Parts::Show(mObjectsAverage, aBand == ScoreBand::Average);
    Parts::Show(mObjectsBad, aBand == ScoreBand::Bad);
}
