/*
 * Runs the life of a mini game from the events of its page. `Load` hooks the events and stores the
 * data, the frames poll until loading is done, and the page's play event then starts or resumes
 * the play. A play ends either in `GameOver`, with a verdict, or in `EndPlay`, when the page stops
 * or is left first; both pass a result to `BookStatistics` through `SendStats`. The flags decide
 * which calls still count, so their order matters in each step. The answers are kept in one static
 * list that all games share, and `Play` empties it.
 */
#include "book_runtime/game_base/Game.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "content_log/Log.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

void GamePlayEvent::Describe(Fields& fields) {
    fields("time", time)("catalogId", catalogId)("gameNumber", gameNumber)("questionIndex", questionIndex)(
        "questionNumber", questionNumber)("success", success)("pageNumber", pageNumber);
}

void Game::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("hasTimeLimit", mHasTimeLimit)("timeLimit", mTimeLimit)("isFinishedAtFirst", mIsFinished);
    fields.Value("isLoaded", &Game::IsLoaded)
        .Value("isPlaying", &Game::IsPlaying)
        .Value("isPaused", &Game::IsPaused)
        .Value("isFinished", &Game::IsFinished)
        .Value("wasVictorious", &Game::WasVictorious)
        .Value("scoreText", &Game::GetScoreText)
        .Operation("GameOver", &Game::GameOver)
        .Operation("Restart", &Game::Restart);
}

std::string_view Game::GetSecondId(GameType aType) {
    switch (aType) {
        case GameType::PhotoAlbum:
            return "photo_album";
        case GameType::ColoringBook:
            return "coloring_book";
        default:
            return {};
    }
}

// Loading

void Game::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    // A second call does nothing, so the page's events are not hooked twice.
    if (mIsLoading || mIsLoaded) return;
    mTypeId = aTypeId;
    mPage = aPage;
    aPage->EventPageLoaded.Add(this, &Game::OnPageLoaded);
    aPage->EventPagePlay.Add(this, &Game::OnPagePlay);
    aPage->EventPageResume.Add(this, &Game::OnPagePlay);
    aPage->EventPagePause.Add(this, &Game::OnPagePause);
    aPage->EventPageStop.Add(this, &Game::OnPageStop);
    aPage->EventPageFinished.Add(this, &Game::OnPageStop);
    mJsonData = aData;
    mIsLoading = true;
}

// Covers the page.
void Game::OnStart() {
    GetRect().SetAnchors({0, 0}, {1, 1});
    GetRect().SetOffsets({0, 0}, {0, 0});
}

// Loading ends in a frame and not in `Load` itself, which gives games that fetch content time to
// report it as finished.
void Game::PollLoading() {
    if (mIsLoading && IsLoadingFinished()) OnLoaded();
}

// Clearing `mIsLoading` ends the polling, so an override has to call this one too, or it would be
// called again in the next frame.
void Game::OnLoaded() {
    mIsLoading = false;
    mIsLoaded = true;
}

void Game::OnFrame() {
    PollLoading();
    if (mIsFinished || !mIsPlaying || !mHasTimeLimit) return;
    mTime += Clock::GetDelta();
    // Running out of time counts as a loss.
    if (mTime >= mTimeLimit) GameOver(false);
}

// Playing

void Game::Play() {
    // Lifted even when the play does not start anew below; `GameOver` would ignore its call while
    // this is set.
    mIsGameOver = false;
    ClearEvents();
    if (mIsPlaying || mIsFinished) return;
    mIsPlaying = true;
    mIsPaused = false;
    // The first start is kept over restarts.
    if (!mStarted) mStarted = Clock::GetNow();
    Begin();
    EventGameStarted();
}

// After `GameOver` the game no longer plays, so this returns at once: no second result is sent and
// the finished state stays.
void Game::Stop() {
    if (!mIsPlaying) return;
    EndPlay();
    Reset();
}

void Game::Leave() {
    // Has to come before `EndPlay`, since `Pause` sets its flag only while the game plays.
    // `EndPlay` then clears both flags, so a later play event begins a new play instead of
    // resuming.
    Pause();
    if (mIsPlaying) EndPlay();
    mIsGameOver = true;  // what still moves ends no second play
}

void Game::EndPlay() {
    mIsPlaying = mIsPaused = false;
    if (!mEnded) mEnded = Clock::GetNow();
    // A finished game has already sent its result in `GameOver`.
    if (!mIsFinished) SendStats();
}

void Game::Reset() { mIsPlaying = mIsPaused = mIsFinished = mVictory = false; }

// The game's own sounds pause and resume with the page.
void Game::Pause() {
    // A paused game still counts as playing, so `Stop` and `Leave` can end it and send its result.
    if (mIsPlaying) mIsPaused = true;
    for (AudioEffect* sound : GetObject().GetAllBelow<AudioEffect>()) sound->Pause();
}

void Game::Resume() {
    if (!mIsFinished) mIsPaused = false;
    for (AudioEffect* sound : GetObject().GetAllBelow<AudioEffect>()) sound->Resume();
}

void Game::Restart() {
    Stop();
    // Needed after a game over, when `Stop` returns early: with `mIsFinished` still set `Play`
    // would not begin.
    Reset();
    Play();
}

// The first call of a play wins and later ones are ignored. The verdict is stored before
// `SendStats`, because the result is built from it, and listeners hear of the end after the result
// was handed over.
void Game::GameOver(bool aVictory) {
    if (mIsGameOver) return;
    mIsPlaying = false;
    mIsGameOver = mIsFinished = true;
    mEnded = Clock::GetNow();
    mVictory = aVictory;
    SendStats();
    EventGameFinished();
}

// Serves both the play and the resume event of the page. A finished game stays as it is until
// something resets it.
void Game::OnPagePlay() {
    if (mIsFinished) return;
    mIsPaused ? Resume() : Play();
}

void Game::OnPagePause() {
    if (!mIsFinished) Pause();
}

void Game::OnPageStop() { Stop(); }

void Game::PlaySound(const Ref<AudioEffect>& aEffect) {
    if (aEffect) aEffect->Play();
}

// Results

float Game::GetScoreNormalized() const {
    // A kind without a score counts as 0 of 0, which gives 0 and no division.
    const Score score = GetScore().value_or(Score());
    return score.total > 0 ? static_cast<float>(score.reached) / static_cast<float>(score.total) : 0;
}

std::string Game::GetScoreText() const {
    const auto score = GetScore();
    return score ? std::to_string(score->reached) + "/" + std::to_string(score->total) : "";
}

Game::Rating Game::RateAnswers(int aRight, int aTotal) {
    // With 1 of 3 the part is 0.333, which is Average; 2 of 3 gives 0.667, which is Good. No
    // questions at all rate as Bad.
    const float part = aTotal > 0 ? static_cast<float>(aRight) / static_cast<float>(aTotal) : 0;
    return part < 0.33f ? Rating::Bad : part < 0.66f ? Rating::Average : Rating::Good;
}

// Without a statistics instance the result is dropped. The record's type picks the way: kinds that
// are summed over the book are merged by page, the others are queued.
void Game::SendStats() {
    if (!BookStatistics::Instance) return;
    LogInfo("Sending game statistics!");
    if (Log::Instance) Log::Instance->AddEntry("Sending game statistics!", "");
    auto result = GetGamePlayResult();
    if (auto bookWide = std::dynamic_pointer_cast<BookWideResult>(result)) {
        BookStatistics::Instance->AddToBookResult(std::move(bookWide));
    } else {
        BookStatistics::Instance->AddResult(std::move(result));
    }
}

std::shared_ptr<GamePlayResult> Game::GetGamePlayResult() const {
    auto result = std::make_shared<GamePlayResult>();
    result->mStatus = mVictory;
    result->mStarted = mStarted;
    result->mUserId = "1";
    result->mGameTypeId = mTypeId;
    // Without a page the duration stays empty and the page number -1.
    if (mPage) {
        result->mDuration = mPage->GetLastElapsedTime();
        result->mBookId = mPage->GetBookId();
        result->mPageNumber = mPage->GetPageNumber();
        result->mPageGuid = mPage->GetGuid();
    }
    return result;
}

bool Game::WasVictorious() const {
    // Asks the virtual record and not `mVictory`, so a kind that sets its own status decides here
    // too.
    const auto result = GetGamePlayResult();
    return result && result->mStatus;
}

bool Game::HasSucceeded(int questionIndex) {
    return std::any_of(events.begin(), events.end(), [&](const GamePlayEvent& event) {
        return event.questionIndex == questionIndex && event.success;
    });
}

void Game::AddTouchEvent(int questionIndex, int questionNumber, bool success) {
    if (!Book::Instance || !Book::Instance->GetData() || !mPage) return;
    const Xml::Book& book = *Book::Instance->GetData();
    // Counts from 0 over the pages that have a game type: if only the second and fourth page have
    // one, the fourth gets 1. It stays -1 when this page is not among them.
    int gameNumber = -1;
    int count = 0;
    for (const auto& page : book.pages) {
        if (page->gametype.empty()) continue;
        if (page == mPage->GetData()) gameNumber = count;
        ++count;
    }
    events.push_back({Clock::GetNow(), book.id, gameNumber, questionIndex, questionNumber, success,
                      mPage->GetPageNumber()});
}
