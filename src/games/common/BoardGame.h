#pragma once

#include <vector>

#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/DynamicResourceHandler.h"
#include "games/common/GameContent.h"

class Animator;
class AudioEffect;
class Image;

// What the data of every `BoardGame` says.
struct BoardGameData {
    GamePicture bg;  // also shown while the page loads

    void Describe(Fields& fields) { bg.Describe(fields, "bg"); }
};

// One round of a `BoardGame`: an object below the game, inactive until its turn.
class BoardRound : public Component {
public:
    virtual void Show(bool isFirst) = 0;
    virtual void FitRoom() {}  // what `BoardGame::GetRoom` answers has changed

protected:
    // Whether what an animator plays at its end is over. One that doesn't run holds nothing up.
    static bool HasEnded(const Ref<Animator>& aAnimator);
};

// Base of the games that bring their own board instead of playing with the page's layers. They load their
// pictures and sounds themselves and show one round after the other. All waits of their rounds count a clock
// that stands while the game is paused.
class BoardGame : public Game {
public:
    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    bool IsLoadingFinished() const override { return loadStarted && loadEnded; }
    void Reset() override;
    void Play() override;            // also starts a game anew that runs
    bool IsPaused() const override;  // before it plays and when it is over, too
    float GetElapsedTime() const { return ElapsedTime; }
    Until Wait(float aSeconds) const;
    // For a board in the middle of the page, clear of the reader's controls; `aUsual` where none are known.
    Vec2 GetRoom(Vec2 aUsual) const;

    // Called by the round on show
    void NextRound();
    void IncScore();
    void OnDragCorrect() { ++statNumberOfCorrectAttempts; }
    void OnDragInCorrect() { ++statNumberOfWrongAttempts; }

    bool HasScore() const override { return true; }
    std::optional<Score> GetScore() const override { return Score{mScore, GetRoundCount()}; }

    bool HasDynamicResources() const override { return true; }
    std::vector<std::string> GetDynamicResources() const override { return mResources.GetResourceList(); }
    bool HasCustomLoadingScreen() const override { return !GetCustomLoadingScreenResource().empty(); }
    std::string GetCustomLoadingScreenResource() const override;
    float GetCustomLoadingScreenWidth() const override { return 2500; }

    Ref<AudioEffect> soundStartEffect;
    Ref<AudioEffect> soundDragEndCorrectEffect;
    Ref<AudioEffect> soundDragEndIncorrectEffect;

protected:
    void OnFrame() override;

    virtual bool ReadData(const std::string& aJson) = 0;  // false when it can't be read
    virtual const BoardGameData* GetBoardData() const = 0;
    virtual int GetRoundCount() const = 0;  // of the data
    virtual std::vector<std::string> GetResourcesToLoad() const = 0;
    virtual void CreateDynamicContent(const DynamicResourceHandler& aResources) = 0;
    virtual std::vector<Ref<BoardRound>> CreateRounds() = 0;
    virtual bool IsWon() const { return mScore >= std::ssize(rounds); }  // after the last round
    void ClearRounds();

    // The result of this play, as the kind that has these counts.
    template <class Result>
    std::shared_ptr<Result> CreateResult(int aNumberOfElements) const {
        auto result = std::make_shared<Result>(*Game::GetGamePlayResult());
        result->mNumberOfElements = aNumberOfElements;
        result->mNumberOfCorrectAttempts = statNumberOfCorrectAttempts;
        result->mNumberOfWrongAttempts = statNumberOfWrongAttempts;
        return result;
    }

private:
    void LoadResources();
    void FitBackground(const GamePicture& aPicture);
    void OnResourcesLoaded();

    Ref<Image> background;
    DynamicResourceHandler mResources;
    bool loadStarted = false;
    bool loadEnded = false;
    std::vector<Ref<BoardRound>> rounds;
    int currentRound = 0;
    int mScore = 0;
    float ElapsedTime = 0;
    Vec2 mRoom;
    // Of all plays of this page, since children often start again.
    int statNumberOfCorrectAttempts = 0;
    int statNumberOfWrongAttempts = 0;
};
