#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "games/flash_cards/FlashCards.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"

// Tells the child at the flash cards why a card that it has turned has no microphone beside it, or one that
// doesn't answer; and when its voice is being heard.
class FlashcardNoMic : public Component {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("noMicrophone", mNoMicrophone)("noConnection", mNoConnection)("listening", mListening);
    }

protected:
    void OnFrame() override {
        const Page* page = Book::Instance ? Book::Instance->GetCurrentPage() : nullptr;
        const auto* cards = page ? dynamic_cast<const FlashCards*>(page->GetGame()) : nullptr;
        const bool isToBeSpoken = cards && cards->IsPlaying() && cards->IsToBeSpoken();
        // The first page is the cover, whose cards are only there to be turned.
        const bool isMissing = isToBeSpoken && !cards->CanUseVoice() && !Book::Instance->IsVoiceOff();
        Parts::Show(mNoMicrophone, isMissing && page->GetPageNumber() > 0);
        Parts::Show(mNoConnection, isToBeSpoken && cards->CanUseVoice() && cards->IsConnectionMissing());
        Parts::Show(mListening, isToBeSpoken && cards->IsRecording());
    }

private:
    Ref<SceneObject> mNoMicrophone;
    Ref<SceneObject> mNoConnection;
    Ref<SceneObject> mListening;
};

REGISTER_COMPONENT(FlashcardNoMic);
