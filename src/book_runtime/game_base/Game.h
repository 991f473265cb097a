#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "book_runtime/game_base/GamePlayEvent.h"
#include "book_runtime/game_base/GameType.h"
#include "scene/Component.h"

class AudioEffect;
class Page;
struct GamePlayResult;

// Base of every mini game that a page carries. It follows the page's events, counts answers, ends at most
// once per play and hands one result of each play to the statistics queue.
class Game : public Component {
public:
    using Callback = Event<>;
    enum class Rating { Good, Average, Bad };

    void Describe(Fields& fields) override;

    // The second id of the kinds that have one, else empty.
    static std::string_view GetSecondId(GameType aType);

    virtual void Load(Page* aPage, const std::string& aData, const std::string& aTypeId);
    virtual bool IsLoadingFinished() const { return true; }
    virtual void OnLoaded();
    bool IsLoaded() const { return mIsLoaded; }

    virtual void Reset();
    virtual void Play();
    virtual void Stop();
    // Ends the play as `Stop` does, and puts nothing back: the child sees its work until the page is turned.
    virtual void Leave();
    virtual void Pause();
    virtual void Resume();
    virtual void Restart();
    virtual void GameOver(bool aVictory);
    virtual void SendStats();
    bool IsPlaying() const { return mIsPlaying; }
    virtual bool IsPaused() const { return mIsPaused; }
    bool IsFinished() const { return mIsFinished; }
    bool WasVictorious() const;
    virtual bool IsInteracting() const { return false; }
    virtual bool IsSpeaking() const { return false; }  // after its end; the result waits for that
    Callback EventGameStarted;
    Callback EventGameFinished;

    struct Score {
        int reached = 0;
        int total = 0;
    };
    virtual std::optional<Score> GetScore() const { return std::nullopt; }  // of the kinds that count
    virtual bool HasScore() const { return false; }                         // to be shown
    virtual void OnScoreChanged() { EventScoreChanged(); }
    virtual std::string GetProgressText() const { return {}; }
    virtual float GetScoreNormalized() const;
    virtual std::string GetScoreText() const;
    Callback EventScoreChanged;
    Rating UserRating = Rating::Good;
    static Rating RateAnswers(int aRight, int aTotal);

    // The result as of now; each kind returns its own record.
    virtual std::shared_ptr<GamePlayResult> GetGamePlayResult() const;

    static void PlaySound(const Ref<AudioEffect>& aEffect);  // none is no mistake

    // The answers of the present play.
    void AddTouchEvent(int questionIndex, int questionNumber, bool success);
    static const std::vector<GamePlayEvent>& GetEvents() { return events; }
    static bool HasSucceeded(int questionIndex);
    static void ClearEvents() { events.clear(); }

    // Content and loading image of games that bring their own.
    virtual bool HasDynamicResources() const { return false; }
    virtual std::vector<std::string> GetDynamicResources() const { return {}; }
    virtual bool HasCustomLoadingScreen() const { return false; }
    virtual std::string GetCustomLoadingScreenResource() const { return {}; }
    virtual float GetCustomLoadingScreenWidth() const { return 0; }
    virtual std::vector<std::string> GetLegacyStatistics() const { return {}; }

protected:
    void OnStart() override;
    void OnFrame() override;

    // A new play begins. A page that plays on with a game that runs begins none.
    virtual void Begin() {}

    virtual void OnPageLoaded() {}
    virtual void OnPagePlay();
    virtual void OnPagePause();
    virtual void OnPageStop();

    // First step of every game's frame.
    void PollLoading();

    Ref<Page> mPage;
    std::string mJsonData;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    bool mIsPlaying = false;
    bool mIsPaused = false;
    bool mIsGameOver = false;
    bool mHasTimeLimit = false;
    float mTime = 0;
    float mTimeLimit = 0;
    bool mIsFinished = false;
    bool mVictory = false;
    std::optional<DateTime> mStarted;
    std::optional<DateTime> mEnded;
    std::string mTypeId;

private:
    void EndPlay();

    static inline std::vector<GamePlayEvent> events;
};
