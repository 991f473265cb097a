/*
 * Picks the message that fits the state of the flash cards above it and shows the child object of
 * that name. OnSpeechAnalyzed turns each answer into mVerdict and plays a sound; FindMessage,
 * asked every frame, lets the present state go before that verdict.
 */
#include "games/flash_cards/SpeechNotice.h"

#include "book_runtime/player/AudioEffect.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(SpeechNotice);

namespace {

// The service gives this many points to what it could hardly understand.
constexpr int leastScore = 70;

}  // namespace

void SpeechNotice::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("goodSound", mGoodSound)("againSound", mAgainSound);
}

void SpeechNotice::OnCreate() {
    mGame = GetObject().GetAbove<FlashCards>();
    if (mGame) mGame->EventSpeechAnalyzed.Add(this, &SpeechNotice::OnSpeechAnalyzed);
}

void SpeechNotice::OnSpeechAnalyzed(std::shared_ptr<const FlashCards::SpeachaceResponse> aResponse) {
    const std::string verdict = aResponse ? aResponse->GetFidelityClass() : "";
    const bool isUnderstood = verdict == "CORRECT" && aResponse->text_score;
    const bool isGood = isUnderstood && aResponse->text_score->GetQualityScore() > leastScore;
    // A correct answer with 71 points is "Good" and one with 70 "Almost". No answer or an error
    // gives "Failed", and "NO_SPEECH" gives "NotHeard".
    mVerdict = isGood ? "Good" : isUnderstood ? "Almost" : verdict.empty() ? "Failed" : "NotHeard";
    Game::PlaySound(isGood ? mGoodSound : mAgainSound);
}

void SpeechNotice::OnFrame() {
    const std::string message = FindMessage();
    // Children must be named exactly like the messages; "" matches no named child and so hides
    // them.
    for (SceneObject* child : GetObject().GetChildren()) child->SetActive(child->GetName() == message);
}

std::string SpeechNotice::FindMessage() {
    if (!mGame || !mGame->IsPlaying() || !mGame->IsToBeSpoken()) return mVerdict = "";
    if (!mGame->CanUseVoice()) return "NoMicrophone";
    // A new recording wipes the verdict on the last one, which would otherwise return if this one
    // is dropped.
    if (mGame->IsRecording()) return mVerdict = "", "Listening";
    if (mGame->GetVoiceStatus() != FlashCards::VoiceStatus::Idle) return "Working";
    if (!mVerdict.empty()) return mVerdict;
    return mGame->IsConnectionMissing() ? "NoConnection" : "";
}
