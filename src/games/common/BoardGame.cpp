/*
 * Loads the data and resources of a board game and runs its rounds one after the other. Load has
 * the derived game read its data and queues the resources; when they are there, the background is
 * filled and the derived game builds its content. Play makes the rounds afresh and shows the
 * first, and NextRound shows the following one or ends the game. OnFrame advances a clock that
 * stands during pauses, and the waits of the rounds are measured by it.
 */
#include "games/common/BoardGame.h"

#include "animation/Animator.h"
#include "base/Clock.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "draw/Image.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// Frames add up to a little less than the time that they should take.
constexpr float clockError = 0.001f;

}  // namespace

bool BoardRound::HasEnded(const Ref<Animator>& aAnimator) {
    return !aAnimator || !aAnimator->IsRunning() || aAnimator->GetBool("ended");
}

void BoardGame::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("background", background)("startSound", soundStartEffect)("rightSound", soundDragEndCorrectEffect)(
        "wrongSound", soundDragEndIncorrectEffect);
    fields("currentRound", currentRound);
}

// Loading

void BoardGame::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    // Has to come before loadStarted is set, since Reset clears both loading flags.
    Reset();
    loadStarted = true;
    Game::Load(aPage, aData, aTypeId);
    if (ReadData(aData)) {
        LoadResources();
    } else {
        // Unreadable data also ends the loading, or IsLoadingFinished would stay false for ever.
        loadEnded = true;
    }
}

void BoardGame::LoadResources() {
    // Without this, a second load would leave OnResourcesLoaded registered twice.
    mResources.OnAllLoaded.Clear();
    mResources.OnAllLoaded.Add(this, &BoardGame::OnResourcesLoaded);
    mResources.AddResourceToLoad(GetBoardData()->bg.resource);
    for (const std::string& guid : GetResourcesToLoad()) mResources.AddResourceToLoad(guid);
    mResources.LoadAll();
}

void BoardGame::OnResourcesLoaded() {
    GamePicture picture = GetBoardData()->bg;
    picture.Load(mResources);
    picture.Show(background.Get());
    if (background && picture.sprite) FitBackground(picture);
    CreateDynamicContent(mResources);
    // Comes last, so that the loading counts as finished only when the content exists.
    loadEnded = true;
}

// It is seen whole, whatever its proportions, and goes on to both sides as the backdrop of a page does.
void BoardGame::FitBackground(const GamePicture& aPicture) {
    RectTransform& rect = background->GetRect();
    const Vec2 room = rect.GetSize();
    const Vec2 size = aPicture.sprite->rect.Size();
    // The smaller ratio keeps the proportions: a picture of 2000 x 2000 in a room of 1000 x 500
    // has ratios 0.5 and 0.25 and becomes 500 x 500.
    rect.SetSize(size * std::min(room.x / size.x, room.y / size.y));
}

void BoardGame::Reset() {
    Game::Reset();
    loadStarted = loadEnded = false;
}

std::string BoardGame::GetCustomLoadingScreenResource() const {
    const BoardGameData* data = GetBoardData();
    return data ? data->bg.resource : "";
}

// Playing

void BoardGame::Play() {
    Game::Play();
    if (!IsPlaying()) return;
    mScore = 0;
    ElapsedTime = 0;
    currentRound = 0;
    ClearRounds();
    rounds = CreateRounds();
    if (!rounds.empty()) rounds.front()->Show(true);
    OnScoreChanged();
}

void BoardGame::ClearRounds() {
    // The exchange empties the member before the first object is destroyed, so nobody finds a
    // half-destroyed list there.
    for (const auto& round : std::exchange(rounds, {})) {
        if (round) round->GetObject().Destroy();
    }
}

bool BoardGame::IsPaused() const { return !IsPlaying() || (mPage && mPage->IsPaused()); }

void BoardGame::OnFrame() {
    Game::OnFrame();
    if (!IsPaused()) ElapsedTime += Clock::GetDelta();
    // The page follows the window some frames later, and also while it is paused.
    const Vec2 room = GetRoom({});
    // The new room is stored even when no round can use it. The index check also covers a game
    // without rounds, where currentRound is 0 and the size is 0.
    if (std::exchange(mRoom, room) == room || currentRound >= std::ssize(rounds)) return;
    const auto& round = rounds[static_cast<std::size_t>(currentRound)];
    if (round && round->IsRunning()) round->FitRoom();
}

// The end is fixed at the time of the call: at 3 s on the clock, a wait of 0.5 s is over from
// 3.499 s on. The condition reads the clock through the game, so it must not outlive it.
Until BoardGame::Wait(float aSeconds) const {
    return {[this, end = ElapsedTime + aSeconds - clockError] { return ElapsedTime >= end; }};
}

Vec2 BoardGame::GetRoom(Vec2 aUsual) const {
    const UIScaler* scaler = UIScaler::Instance.Get();
    // Turns the clear area into the units of this game's own rectangle, so that rounds can compare
    // it with their sizes.
    return scaler ? scaler->GetBookCleanArea() * scaler->GetScaleFactor() / GetRect().GetScreenScale()
                  : aUsual;
}

void BoardGame::NextRound() {
    // Needs a current round, as the index isn't checked here.
    rounds[currentRound]->GetObject().SetActive(false);
    // Of three rounds the last has index 2, and 2 + 1 >= 3 ends the game. currentRound then stays
    // on the last round.
    if (currentRound + 1 >= std::ssize(rounds)) return GameOver(IsWon());
    rounds[++currentRound]->Show(false);
}

void BoardGame::IncScore() {
    // A round that has already succeeded brings no second point.
    if (HasSucceeded(currentRound)) return;
    ++mScore;
    AddTouchEvent(currentRound, static_cast<int>(rounds.size()), true);
    OnScoreChanged();
}
