/*
 * Runs two cards that turn over, their sound buttons and the recording of the child's voice. Load
 * fills one Side per card, Play and Stop add and remove the handlers, and each handler finds its
 * side from the layer that sent the event. mVoiceStatus drives the recording: it goes from Idle to
 * recording, then to evaluating while the service scores, and back to Idle, and its value also
 * tells which card is spoken. Whatever the outcome of an upload, listeners hear of it through
 * EventSpeechAnalyzed.
 */
#include "games/flash_cards/FlashCards.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "book_runtime/game_base/BookWideResult.h"
#include "book_runtime/layers/CardLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "games/flash_cards/ScoringRequest.h"
#include "media/Microphone.h"
#include "net/HttpClient.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(FlashCards);

namespace {

constexpr float mMaxRecordTime = 15;

}  // namespace

void FlashCards::Describe(Fields& fields) {
    VoiceGame::Describe(fields);
    fields.Value("voiceStatus", &FlashCards::GetVoiceStatus);
}

// Loading

void FlashCards::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    VoiceGame::Load(aPage, aData, aTypeId);
    const auto data = ReadGameData<Data>(aData);
    if (!data) return;
    for (std::size_t i = 0; i < mSides.size(); ++i) {
        // A layer that is missing or is no card gives none here.
        mSides[i].card = dynamic_cast<CardLayer*>(aPage->GetLayer(data->cards[i].card));
        if (mSides[i].card) mSides[i].card->SetInteractionType(Layer::InteractType::Press);
    }
    // With either card missing, neither side gets its text, sound or buttons.
    if (!mSides[0].card || !mSides[1].card) return;
    for (std::size_t i = 0; i < mSides.size(); ++i) LoadSide(mSides[i], data->cards[i]);
}

void FlashCards::LoadSide(Side& aSide, const Data::Card& aData) {
    aSide.text = aData.text;
    aSide.effect = mPage->GetAudioEffect(aData.effect);
    aSide.button.Load(mPage->GetLayer(aData.button), aData.buttonShow, aData.buttonHide);
    aSide.recordButton.Load(mPage->GetLayer(aData.recordButton), aData.recordButtonShow,
                            aData.recordButtonHide);
    if (Layer* button = aSide.button.GetLayer()) button->SetInteractionType(Layer::InteractType::Press);
    if (Layer* button = aSide.recordButton.GetLayer()) button->SetInteractionType(Layer::InteractType::Hold);
}

// Playing

void FlashCards::Play() {
    VoiceGame::Play();
    // Handlers are removed before they are added, so that a second Play without a Stop between
    // can't leave them subscribed twice.
    Listen(false);
    Listen(true);
    for (Side& side : mSides) {
        side.button.HideAtOnce();
        side.recordButton.HideAtOnce();
    }
}

void FlashCards::Stop() {
    // This ends a recording but not an evaluation: an answer under way still arrives after the
    // stop and sets the status back to Idle.
    DropRecording();
    VoiceGame::Stop();
    Listen(false);
}

void FlashCards::Listen(bool isListening) {
    const auto bind = [&](Layer::LayerCallback& event, void (FlashCards::*handler)(Layer*)) {
        isListening ? event.Add(this, handler) : event.Remove(this, handler);
    };
    for (Side& side : mSides) {
        if (side.card) {
            bind(side.card->EventPressed, &FlashCards::OnCardPressed);
            bind(side.card->EventFlippedToFront, &FlashCards::OnCardFlippedToFront);
            bind(side.card->EventFlippedToBack, &FlashCards::OnCardFlippedToBack);
        }
        if (Layer* button = side.button.GetLayer()) bind(button->EventPressed, &FlashCards::OnButtonPressed);
        if (Layer* button = side.recordButton.GetLayer()) {
            bind(button->EventHoldStart, &FlashCards::StartRecording);
            bind(button->EventHoldEnd, &FlashCards::StopRecording);
        }
    }
}

// That of a card or of one of its buttons.
FlashCards::Side& FlashCards::GetSide(const Layer* aLayer) {
    const auto isOf = [&](const Side& side) {
        return side.card.Get() == aLayer || side.button.GetLayer() == aLayer ||
               side.recordButton.GetLayer() == aLayer;
    };
    // Whatever is not of the first side counts as the second's, so pass nothing but layers of the
    // two sides.
    return isOf(mSides[0]) ? mSides[0] : mSides[1];
}

void FlashCards::OnCardPressed(Layer* aCard) {
    if (CanControl()) GetSide(aCard).card->FlipCard();
}

// A card that was turning when the page paused shows its other side all the same.
void FlashCards::OnCardFlippedToFront(Layer* aCard) {
    Side& side = GetSide(aCard);
    AddTouchEvent(&side == &mSides[0] ? 0 : 1, 2, true);
    side.isTapped = true;
    // Turning one card, even several times, is not enough; the first front of the other card
    // brings the victory.
    mVictory = mSides[0].isTapped && mSides[1].isTapped;
    side.button.Show();
    if (CanUseVoice()) side.recordButton.Show();
}

void FlashCards::OnCardFlippedToBack(Layer* aCard) {
    Side& side = GetSide(aCard);
    side.button.Hide();
    if (CanUseVoice()) side.recordButton.Hide();
}

void FlashCards::OnButtonPressed(Layer* aButton) {
    // While a recording runs or is scored the button does nothing, so the spoken word can't get
    // into the child's recording.
    if (!CanControl() || !IsIdle()) return;
    const Side& side = GetSide(aButton);
    const Side& other = mSides[&side == &mSides[0] ? 1 : 0];
    // Both cards may share one effect, which is then left to PlaySound instead of being stopped as
    // the other card's.
    if (other.effect && other.effect != side.effect) other.effect->Stop();  // two words at once are none
    PlaySound(side.effect);
}

std::shared_ptr<GamePlayResult> FlashCards::GetGamePlayResult() const {
    // The result starts as a copy of the common one, to which the two cards' states are added.
    auto result = std::make_shared<FlashCardsResult>(*Game::GetGamePlayResult());
    result->mLeftUpside = mSides[0].isTapped;
    result->mRightUpside = mSides[1].isTapped;
    return result;
}

// Recording

bool FlashCards::IsRecording() const {
    return mVoiceStatus == VoiceStatus::RecordingCard1 || mVoiceStatus == VoiceStatus::RecordingCard2;
}

bool FlashCards::IsToBeSpoken() const {
    return std::any_of(mSides.begin(), mSides.end(), [](const Side& side) {
        return side.recordButton.GetLayer() && side.card && side.card->IsFrontVisible();
    });
}

void FlashCards::OnFrame() {
    VoiceGame::OnFrame();
    // StartRecording sets the status without learning whether the microphone opened, so a failed
    // start shows up here, as does a microphone that stops by itself.
    if (IsRecording() && !Microphone::IsRecording()) TellNoMicrophone();
    if (!CanUseVoice()) return;
    for (const Side& side : mSides) {
        Layer* button = side.recordButton.GetLayer();
        // Checked each frame, so the button follows pauses and connection tests. Before the first
        // test IsConnected is false and the button stays off.
        const bool isUsable = IsConnected() && CanControl();
        if (button && button->IsInteractionEnabled() != isUsable) button->SetInteractionEnabled(isUsable);
    }
    if (!IsRecording()) return;
    mVoiceLength += Clock::GetDelta();
    // At half a second a frame, 15 does not stop the recording yet but 15.5 does, and
    // KeepRecording then cuts it to 15.
    if (mVoiceLength > mMaxRecordTime) StopRecording(nullptr);
}

// The button is switched off with the connection and no longer tells when it is let go.
void FlashCards::OnConnectionTested() {
    if (!IsConnected()) DropRecording();
}

void FlashCards::StartRecording(Layer* aButton) {
    if (!CanControl() || !IsConnected() || !IsIdle() || !CanUseVoice()) return;
    // The status remembers the card until the upload, which picks the text to score by it.
    mVoiceStatus =
        &GetSide(aButton) == &mSides[0] ? VoiceStatus::RecordingCard1 : VoiceStatus::RecordingCard2;
    StartMicrophone(mMaxRecordTime);
}

void FlashCards::StopRecording(Layer*) {
    // The time limit may have ended the recording while the button was still held; letting go then
    // finds nothing to stop.
    if (!IsRecording()) return;
    if (!Microphone::IsRecording()) return TellNoMicrophone();
    // Without a connection KeepRecording is not even called, and DropRecording closes the
    // microphone. When it succeeds, the status must still name the recorded card, because
    // UploadAudioClip reads it.
    const bool isHeard = IsConnected() && KeepRecording(mMaxRecordTime);
    isHeard ? UploadAudioClip() : DropRecording();
}

void FlashCards::DropRecording() {
    if (!IsRecording()) return;
    Microphone::Stop();
    mVoiceStatus = VoiceStatus::Idle;
}

// There is none any more, or it can't be opened.
void FlashCards::TellNoMicrophone() {
    auto response = std::make_shared<SpeachaceResponse>();
    response->status = "error";
    response->short_message = "no_microphone";
    // The status is reset before the event, so listeners already find the game idle.
    mVoiceStatus = VoiceStatus::Idle;
    EventSpeechAnalyzed(std::move(response));
}

void FlashCards::UploadAudioClip() {
    if (!CanUseVoice()) return TellNoMicrophone();
    const bool isFirst = mVoiceStatus == VoiceStatus::RecordingCard1;
    mVoiceStatus = isFirst ? VoiceStatus::EvaluatingCard1 : VoiceStatus::EvaluatingCard2;
    EventAnalyzingStarted();
    const std::string& text = mSides[isFirst ? 0 : 1].text;
    LogInfo("Text: " + text);
    // The request belongs to this game and goes unanswered once the game is gone, which is why the
    // callback may hold `this`.
    SendScoringRequest(*this, text, GetRecordedAudio(),
                       [this](const HttpAnswer& answer) { OnUploaded(answer); });
}

void FlashCards::OnUploaded(const HttpAnswer& aAnswer) {
    mVoiceStatus = VoiceStatus::Idle;
    // It stays none when the request fails or the body can't be read, and listeners must expect
    // that.
    std::shared_ptr<const SpeachaceResponse> response;
    if (aAnswer.IsSuccess()) {
        LogInfo(aAnswer.body);
        try {
            response = std::make_shared<const SpeachaceResponse>(Json::Read<SpeachaceResponse>(aAnswer.body));
        } catch (const FormatError& error) {
            LogInfo(std::string("Scoring failed: ") + error.what());
        }
    } else {
        LogInfo("Scoring failed: " +
                (aAnswer.error.empty() ? std::to_string(aAnswer.status) : aAnswer.error));
    }
    EventSpeechAnalyzed(std::move(response));
}
