/*
 * Adds to the overlay a bar for the score, a card with the task that can be opened and closed, and
 * windows opened through the navigator. Load and Reset wrap those of the base class, which itself
 * calls the overridden Reset and OnPlay during a Load. The card and the voice of the task go
 * together: opening the card plays it, while closing, a reset or another sound stops it.
 */
#include "reader/games/GameOverlayExtended.h"

#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Page.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(GameOverlayExtended);

void GameOverlayExtended::Describe(Fields& fields) {
    GameOverlay::Describe(fields);
    fields("progressFill", mRectProgressFill);
    fields.Operation("ToggleGameInfo", &GameOverlayExtended::ToggleGameInfo);
}

void GameOverlayExtended::Load(Page* aPage) {
    GameOverlay::Load(aPage);
    if (!HasGame()) return;
    // This follows the base class's Load because the text it looks at is filled there.
    ResetGameInfo();
    mPage->EventPagePause.Add(this, &GameOverlayExtended::OnPause);
    mPage->EventPageResume.Add(this, &GameOverlayExtended::OnResume);
    SetScoreFill(mGame->GetScoreNormalized());
}

void GameOverlayExtended::Reset() {
    // The base class clears mPage, so these listeners have to be removed before it is called.
    if (mPage) {
        mPage->EventPagePause.Remove(this, &GameOverlayExtended::OnPause);
        mPage->EventPageResume.Remove(this, &GameOverlayExtended::OnResume);
    }
    GameOverlay::Reset();
    SetScoreFill(0);
}

void GameOverlayExtended::OnPlay() {
    GameOverlay::OnPlay();
    // GameInfoArabicRepairer has an operation of this name, which breaks the lines of the task
    // anew. It is sent only while the card is open.
    if (Parts::IsShown(mInfoOpen)) GetObject().Send("OnLoadPageRepair");
}

// A recording that is ready can still be sent.
void GameOverlayExtended::OnStop() {
    // The base class's OnStop isn't called, because it would hide the window of the recording too.
    if (mColoringBookOverlay) mColoringBookOverlay->OnStop();
    ResetGameInfo();
    CloseWindows();
}

void GameOverlayExtended::OpenWindow(Component& aWindow) {
    PresenterNavigator::OpenScreen(aWindow.GetName());
    GameOverlay::OpenWindow(aWindow);
}

// The task

void GameOverlayExtended::ResetGameInfo() {
    // The voice is stopped only if the card was open, so that the same sound played by the window
    // of the task is left alone.
    if (AudioEffect* task = Parts::IsShown(mInfoOpen) ? FindSpokenTask() : nullptr) task->Stop();
    // A task without text gets no closed card, so there is nothing to open.
    Parts::Show(mInfoClosed, mTextInfo && !mTextInfo->GetText().empty());
    Parts::Show(mInfoOpen, false);
}

// Those who can't read it hear it, and no other voice meanwhile.
void GameOverlayExtended::ToggleGameInfo() {
    const bool opens = !Parts::IsShown(mInfoOpen);
    Parts::Show(mInfoOpen, opens);
    Parts::Show(mInfoClosed, !opens);
    AudioEffect* task = FindSpokenTask();
    if (!task) return;
    // It stops in both directions: closing the card silences the voice, and opening it ends a
    // playback already under way before a new one starts.
    task->Stop();
    if (!opens || !BookSettings::GetGameNarration()) return;
    // The other voices are stopped before the task starts, so that this call can't cut off the
    // task itself.
    mPage->StopPassingSounds();
    task->Play();
}

// The game goes on, and what it says next is more to the point.
void GameOverlayExtended::OnFrame() {
    GameOverlay::OnFrame();
    AudioEffect* task = Parts::IsShown(mInfoOpen) ? FindSpokenTask() : nullptr;
    // The task is one of the passing sounds while it plays, so a count of 1 is the task alone and
    // 2 means that something else speaks as well.
    if (task && task->IsPlaying() && mPage->GetPassingSounds().size() > 1) task->Stop();
}

AudioEffect* GameOverlayExtended::FindSpokenTask() const {
    // This is null without a page, so callers have to test the result.
    return mPage ? mPage->GetAudioEffect(mPage->GetData()->gamefxdesc) : nullptr;
}

// The score

void GameOverlayExtended::OnGameScoreChanged() {
    GameOverlay::OnGameScoreChanged();
    SetScoreFill(mGame->GetScoreNormalized());
}

void GameOverlayExtended::SetScoreFill(float avalue) {
    if (!mRectProgressFill) return;
    // The score runs from 0 to 1: at 0.25 the bar fills the left quarter of its parent. The
    // offsets are cleared so that its edges lie exactly on the anchors.
    mRectProgressFill->SetAnchors({0, 0}, {avalue, 1});
    mRectProgressFill->SetOffsets({}, {});
}
