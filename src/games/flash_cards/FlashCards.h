#pragma once

#include <array>

#include "games/common/VoiceGame.h"
#include "games/flash_cards/CardButton.h"
#include "games/flash_cards/FlashCardsData.h"
#include "games/flash_cards/SpeachaceResponse.h"

class AudioEffect;
class CardLayer;
struct HttpAnswer;

// Two cards to turn over. Beside a card that shows its front stand a button that says its word and one that
// is held while the child says it. A service scores how the word was said.
class FlashCards : public VoiceGame {
public:
    using Data = FlashCardsData;
    using SpeachaceResponse = ::SpeachaceResponse;
    using SpeechAceCallback = Event<std::shared_ptr<const SpeachaceResponse>>;
    enum class VoiceStatus { Idle, RecordingCard1, RecordingCard2, EvaluatingCard1, EvaluatingCard2 };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Play() override;
    void Stop() override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    CardLayer* GetCard(std::size_t aIndex) const { return mSides.at(aIndex).card.Get(); }
    VoiceStatus GetVoiceStatus() const { return mVoiceStatus; }
    bool IsRecording() const;
    bool IsToBeSpoken() const;  // a card shows its front, and its page has a button to record
    Callback EventAnalyzingStarted;
    SpeechAceCallback EventSpeechAnalyzed;  // with none when the service gave no answer

protected:
    void OnFrame() override;
    bool IsIdle() const override { return mVoiceStatus == VoiceStatus::Idle; }
    void OnConnectionTested() override;
    void DropRecording();

private:
    struct Side {
        Ref<CardLayer> card;
        Ref<AudioEffect> effect;
        CardButton button;
        CardButton recordButton;
        std::string text;
        bool isTapped = false;  // has ever shown its front
    };

    void LoadSide(Side& aSide, const Data::Card& aData);
    void Listen(bool isListening);
    Side& GetSide(const Layer* aLayer);

    void OnCardPressed(Layer* aCard);
    void OnCardFlippedToFront(Layer* aCard);
    void OnCardFlippedToBack(Layer* aCard);
    void OnButtonPressed(Layer* aButton);
    bool CanControl() const { return IsPlaying() && !IsPaused(); }

    void StartRecording(Layer* aButton);
    void StopRecording(Layer* aButton);
    void TellNoMicrophone();
    void UploadAudioClip();
    void OnUploaded(const HttpAnswer& aAnswer);

    std::array<Side, 2> mSides;
    VoiceStatus mVoiceStatus = VoiceStatus::Idle;
};

template <>
struct EnumNames<FlashCards::VoiceStatus> {
    static constexpr std::array names{"Idle", "RecordingCard1", "RecordingCard2", "EvaluatingCard1",
                                      "EvaluatingCard2"};
};
