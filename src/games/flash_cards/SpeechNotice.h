#pragma once

#include "games/flash_cards/FlashCards.h"

// Tells the child at the flash cards what becomes of its voice: that it is heard, how the word was said, or
// why nobody listens. Each message is a child object, of which one at most is seen.
class SpeechNotice : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnSpeechAnalyzed(std::shared_ptr<const FlashCards::SpeachaceResponse> aResponse);
    std::string FindMessage();

    Ref<FlashCards> mGame;
    std::string mVerdict;  // the message on the last recording, until something else happens
    Ref<AudioEffect> mGoodSound;
    Ref<AudioEffect> mAgainSound;
};
