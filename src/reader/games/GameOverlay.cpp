/*
 * Ties a page's game to the score, texts and windows around it. Load stores the page and its game,
 * listens to both and fills the texts; after that their events lead. Play opens the window of the
 * task and pauses the page until that closes. A finished game is covered, waits out a delay
 * counted in OnFrame, and then opens its result. Reset lets go of all this, and each Load begins
 * with it, so mPage and mGame are set and cleared together.
 */
#include "reader/games/GameOverlay.h"

#include "base/Clock.h"
#include "base/Utf16.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Config.h"
#include "games/colouring/ColoringBook.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "games/flash_cards/FlashCards.h"
#include "games/quiz/Quiz.h"
#include "games/voice_recording/VoiceRecordingGame.h"
#include "reader/games/GameInfo.h"
#include "reader/games/GameResultQuiz.h"
#include "reader/games/GameText.h"
#include "reader/parts/Parts.h"
#include "reader/speech/FlashCardInfo.h"
#include "reader/speech/VoiceRecordingInfo.h"
#include "scene/ComponentType.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(GameOverlay);

namespace {

// A longer task is wrapped at the width of its layout element.
constexpr std::size_t longestLine = 40;

}  // namespace

void GameOverlay::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("interactBlocker", mInteractBlocker)("overlayRect", mOverlayRect);
    fields("infoClosed", mInfoClosed)("infoOpen", mInfoOpen)("textInfo", mTextInfo);
    fields("rootScore", mRootScore)("textScore", mTextScore)("coloringControls", mColoringBookOverlay);
    fields("windowInfo", mWindowInfo)("windowResult", mWindowResult)("windowResultQuiz", mWindowResultQuiz);
    fields("windowFlashCard", mWindowFlashCard)("windowVoiceRecording", mWindowVoiceRecording);
}

void GameOverlay::OnCreate() {
    if (mWindowInfo) mWindowInfo->EventClosed.Add(this, &GameOverlay::OnInfoClosed);
    if (mWindowResult) mWindowResult->EventClosed.Add(this, &GameOverlay::OnResultClosed);
    if (mWindowResultQuiz) mWindowResultQuiz->EventClosed.Add(this, &GameOverlay::OnResultClosed);
    // Closing the window of a recording counts as having seen a result, and takes the same path.
    if (mWindowVoiceRecording) mWindowVoiceRecording->EventClosed.Add(this, &GameOverlay::OnResultClosed);
}

void GameOverlay::SetActive(bool aActive) {
    GetObject().SetActive(aActive);
    ShowColoringControls(aActive);
}

void GameOverlay::SetOverlayScale(float aScale) {
    if (mOverlayRect) mOverlayRect->SetScale({aScale, aScale});
}

// The page

void GameOverlay::Load(Page* aPage) {
    // The old page and game are still needed to take the listeners off them, so this comes before
    // the new ones are stored.
    Reset();
    if (!aPage || !aPage->HasGame()) return SetActive(false);
    mPage = aPage;
    mGame = aPage->GetGame();
    Listen(true);
    // For a game of another kind the cast gives null, and so the window doesn't keep the game of
    // the page before.
    if (mWindowVoiceRecording) mWindowVoiceRecording->SetGame(mGame.As<VoiceRecordingGame>().Get());
    if (mColoringBookOverlay) mColoringBookOverlay->Load(mGame.As<ColoringBook>().Get());
    ShowDescription();
    ShowScore();
    // A page that already plays sent its event before anyone listened here, so the call is made by
    // hand.
    if (aPage->IsPlaying() && !aPage->IsPaused()) OnPlay();
}

void GameOverlay::Reset() {
    // Listen does nothing without a page and a game, so it has to run before they are cleared.
    Listen(false);
    mPage = nullptr;
    mGame = nullptr;
    if (mTextInfo) mTextInfo->SetText("");
    if (mWindowVoiceRecording) mWindowVoiceRecording->SetGame(nullptr);
    Parts::Show(mInteractBlocker, false);
    Parts::Show(mWindowVoiceRecording, false);
    ShowColoringControls(false);
    CloseWindows();
}

void GameOverlay::Listen(bool aIsListening) {
    if (!mPage || !mGame) return;
    // One list serves for adding and removing, so that what is added here is also removed. A new
    // event belongs in this list, not in Load.
    const auto bind = [&](auto& event, auto handler) {
        aIsListening ? event.Add(this, handler) : event.Remove(this, handler);
    };
    bind(mPage->EventPagePlay, &GameOverlay::OnPlay);
    bind(mPage->EventPageStop, &GameOverlay::OnStop);
    bind(mGame->EventScoreChanged, &GameOverlay::OnGameScoreChanged);
    bind(mGame->EventGameFinished, &GameOverlay::OnGameFinished);
    if (const auto cards = mGame.As<FlashCards>()) {
        bind(cards->EventAnalyzingStarted, &GameOverlay::OnSpeechAnalysisStarted);
        bind(cards->EventSpeechAnalyzed, &GameOverlay::OnSpeechAnalysisFinished);
    }
    if (const auto recorder = mGame.As<VoiceRecordingGame>())
        bind(recorder->EventRecordFinished, &GameOverlay::ShowVoiceRecordingInfo);
}

// The game waits while its task is explained.
void GameOverlay::OnPlay() {
    Parts::Show(mInteractBlocker, false);
    if (mColoringBookOverlay) mColoringBookOverlay->OnPlay();
    // Without a task to explain, the page isn't paused and the game begins at once.
    if (!mWindowInfo || !HasTask()) return;
    mWindowInfo->Load(mPage.Get());
    OpenWindow(*mWindowInfo);
    // OnInfoClosed takes this pause back.
    mPage->Pause();
}

// Some are only spoken.
bool GameOverlay::HasTask() const {
    // A voice counts only while narration is on and its effect has a clip. With narration off, a
    // task that is only spoken opens no window.
    const Xml::Page& page = *mPage->GetData();
    const AudioEffect* voice =
        BookSettings::GetGameNarration() ? mPage->GetAudioEffect(page.gamefxdesc) : nullptr;
    return (voice && voice->HasClip()) || !page.GameDescription().empty();
}

void GameOverlay::OnInfoClosed() {
    if (mPage) mPage->Resume();
}

void GameOverlay::OnStop() {
    if (mColoringBookOverlay) mColoringBookOverlay->OnStop();
    Parts::Show(mInfoClosed, true);
    Parts::Show(mInfoOpen, false);
    Parts::Show(mWindowVoiceRecording, false);
    // This also drops a result that is still waiting for its delay.
    CloseWindows();
}

// What it shows

void GameOverlay::ShowDescription(float aMaxWidth) {
    if (!mPage || !mTextInfo) return;
    const std::string description = mPage->GetData()->GameDescription();
    GameText::Show(mTextInfo, *mPage, description, aMaxWidth);
    // The length is taken in UTF-16 units because a string's size counts bytes, and a letter such
    // as "é" has two of them in UTF-8. A task of 40 units leaves the layout element off, one of 41
    // turns it on.
    if (auto* element = mTextInfo->GetObject().Get<LayoutElement>())
        element->SetEnabled(ToUtf16(description).size() > longestLine);
}

// This reads the page and the game unchecked, so it may run only between Load and Reset.
void GameOverlay::ShowScore() {
    Parts::Show(mRootScore, mGame->HasScore() && mPage->GetData()->gameoverlay);
    if (mTextScore) mTextScore->SetText(mGame->GetScoreText());
}

void GameOverlay::OnGameScoreChanged() { ShowScore(); }

void GameOverlay::ShowColoringControls(bool aAreShown) {
    // The tools stay hidden for games other than a ColoringBook, even when a caller asks for them.
    if (mColoringBookOverlay) mColoringBookOverlay->SetActive(aAreShown && mGame.As<ColoringBook>());
}

void GameOverlay::OpenWindow(Component& aWindow) { aWindow.GetObject().SetActive(true); }

void GameOverlay::CloseWindows() {
    // Without this, the result of a finished game could open after its page was stopped or
    // replaced.
    mResultDelay.reset();
    Parts::Show(mWindowInfo, false);
    Parts::Show(mWindowResult, false);
    Parts::Show(mWindowResultQuiz, false);
    Parts::Show(mWindowFlashCard, false);
}

// The result

void GameOverlay::OnGameFinished() {
    // The cover comes at once, so that the game takes no touches during the delay.
    Parts::Show(mInteractBlocker, true);
    mResultDelay = Config::Instance ? Config::Instance->mGameEndDelay : 1.5f;
}

void GameOverlay::OnFrame() {
    if (!mResultDelay) return;
    *mResultDelay -= Clock::GetDelta();
    // A game that still speaks holds its result back: with a delay of 1.5 seconds and a voice of
    // 4, the value sinks below zero and the window opens once the voice has ended.
    if (*mResultDelay <= 0 && !(mGame && mGame->IsSpeaking())) ShowResult();
}

void GameOverlay::ShowResult() {
    // Clearing the delay first makes the result open once, not again in the next frame.
    mResultDelay.reset();
    if (!mGame) return;
    const Game& game = *mGame;
    // The reference makes typeid look at the object's real type. It must be Quiz itself: a class
    // derived from it would get the ordinary window.
    GameResult* window = typeid(game) == typeid(Quiz) ? mWindowResultQuiz.Get() : mWindowResult.Get();
    if (!window) return;
    mPage->StopPassingSounds();  // a page that stays would speak on once the result is closed
    mPage->Pause();
    window->Load(mPage.Get());
    OpenWindow(*window);
}

void GameOverlay::OnResultClosed() {
    Parts::Show(mInteractBlocker, false);
    // A page that stays takes touches again: a maze has a button that begins it anew.
    if (mPage && !BookSettings::GetTurnPage()) mPage->Resume();
    // Listeners hear of the closing in either case; where pages turn by themselves, the page is
    // left paused.
    OnResultWindowClosed();
}

// A child's voice

void GameOverlay::OnSpeechAnalysisStarted() {
    if (!mWindowFlashCard) return;
    // The same window first shows that the analysis is running, and later its result or error. Its
    // content is set before it appears, so that nothing from the last card is seen.
    mWindowFlashCard->ShowWorking();
    Parts::Show(mWindowFlashCard, true);
}

void GameOverlay::OnSpeechAnalysisFinished(std::shared_ptr<const SpeachaceResponse> aResponse) {
    if (!mWindowFlashCard) return;
    // An error takes precedence over a result. The pointer is also checked there, before
    // ShowResult gets it.
    const auto error = FlashCardInfo::FindError(aResponse.get());
    error ? mWindowFlashCard->ShowError(*error) : mWindowFlashCard->ShowResult(aResponse.get());
    Parts::Show(mWindowFlashCard, true);
}

void GameOverlay::ShowVoiceRecordingInfo() { Parts::Show(mWindowVoiceRecording, true); }
