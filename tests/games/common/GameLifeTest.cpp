/*
 * Follows a bare game through pause, resume, end, time limit and restart, without the rules of a
 * real kind. The fixture opens a page that has no game, attaches one by hand and starts it, so
 * each test begins in the middle of a play. Results arrive a frame after they are reported, while
 * endCount rises with the game's own event.
 */
#include "book_runtime/player/Config.h"
#include "games/common/GameTest.h"

namespace {

class PlainGame : public Game {
public:
    PlainGame() { mTimeLimit = 1; }
    // Until this is called the limit of 1 has no effect, so the other tests aren't ended by the
    // clock.
    void LimitTime() { mHasTimeLimit = true; }
};

class GameLifeTest : public GameTest {
protected:
    GameLifeTest() {
        game.Load(&page, "", "plain");
        game.EventGameFinished.Add(mSubscriber, [this] { ++endCount; });
        game.OnLoaded();
        page.EventPagePlay();
    }

    Page& page = Open("<page/>");
    PlainGame& game = SceneObject::Create("Game", &page.GetObject()).Add<PlainGame>();
    int endCount = 0;

private:
    Subscriber mSubscriber;
};

using Texts = std::vector<std::string>;

TEST_F(GameTest, IsFoundByTheIdsOfItsKind) {
    Config& config = SceneObject::Create("Config").Add<Config>();
    config.mGamePrefabs = {{"", GameType::PhotoAlbum, Template::Find("Page")}};
    // Both spellings lead to the same kind, but capitals matter, and a kind without a prefab gives
    // nothing.
    const std::pair<const char*, bool> cases[] = {{"photoalbum", true},  {"photo_album", true},
                                                  {"PhotoAlbum", false}, {"maze", false},
                                                  {"none", false},       {"", false}};
    for (const auto& [id, isFound] : cases)
        EXPECT_EQ(static_cast<bool>(config.GetGamePrefab(id)), isFound) << id;
}

TEST_F(GameLifeTest, ResumesWithThePageAndEndsOnce) {
    int startCount = 0;
    Subscriber subscriber;
    game.EventGameStarted.Add(subscriber, [&] { ++startCount; });
    page.Pause();
    EXPECT_TRUE(game.IsPaused());
    page.Resume();
    EXPECT_FALSE(game.IsPaused());
    // The play began in the fixture, so a resume must not announce another start.
    EXPECT_EQ(startCount, 0);

    game.GameOver(true);
    // The first verdict stands: neither this call nor the stop adds a result or turns the victory
    // into a defeat.
    game.GameOver(false);
    page.Stop(false);
    RunFrames(1);
    EXPECT_EQ(results, Texts{"plain : Succes"});
    EXPECT_EQ(endCount, 1);
    EXPECT_TRUE(game.WasVictorious());
}

TEST_F(GameLifeTest, ReportsAGameThatIsLeft) {
    page.Stop(false);
    page.Stop(false);
    RunFrames(1);
    EXPECT_EQ(results, Texts{"plain : Fail"});
    // Leaving reports a failure but doesn't raise the finished event.
    EXPECT_EQ(endCount, 0);
}

TEST_F(GameLifeTest, ATimeLimitCountsPausesToo) {
    game.LimitTime();
    page.Pause();
    Run(0.9f);
    EXPECT_EQ(endCount, 0);
    // Now 1.1 seconds have passed, 0.9 of them before the first check, and the page was paused
    // throughout.
    Run(0.2f);
    EXPECT_EQ(endCount, 1);
    EXPECT_EQ(results, Texts{"plain : Fail"});
}

TEST_F(GameLifeTest, RemembersTheAnswersOfOnePlay) {
    game.AddTouchEvent(2, 5, true);
    ASSERT_EQ(Game::GetEvents().size(), 1u);
    EXPECT_EQ(Game::GetEvents()[0].catalogId, "book");
    EXPECT_EQ(Game::GetEvents()[0].questionIndex, 2);
    game.Restart();
    EXPECT_TRUE(Game::GetEvents().empty());
}

}  // namespace
