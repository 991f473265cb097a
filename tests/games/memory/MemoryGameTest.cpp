/*
 * Plays a memory game with four cards and checks which lie open, how the score counts and when the
 * game is won. The fixture's constructor opens the same game for each test, and `GetOpenCards`
 * lists the open cards in the order a to d, whatever the order of the taps.
 */
#include "book_runtime/layers/CardLayer.h"
#include "games/common/GameTest.h"

namespace {

class MemoryGameTest : public GameTest {
protected:
    MemoryGameTest() {
        std::string cards;
        for (int i = 0; i < 4; ++i) {
            cards += WriteLayer(std::string(1, static_cast<char>('a' + i)), 4, i);
        }
        // Two of the four pairs count, hence the total of 2: the third reuses cards that already
        // have a partner, and "picture" is no card.
        game = &OpenGame("memorygame",
                         R"({"pairs": [{"layer1": "a", "layer2": "b"}, {"layer1": "c", "layer2": "d"},
            {"layer1": "a", "layer2": "c"}, {"layer1": "d", "layer2": "picture"}]})",
                         cards + WriteLayer("picture", 1, 5));
    }
    static std::string GetOpenCards() {
        std::string open;
        for (const char* card : {"a", "b", "c", "d"})
            open += Get<CardLayer>(card).IsFrontVisible() ? card : "";
        return open;
    }
    Game* game;
};

TEST_F(MemoryGameTest, TurnsBackWhatDoesntMatch) {
    Tap("a");
    // The same card again neither turns back nor makes a pair with itself.
    Tap("a");
    Run(0.5f);
    EXPECT_EQ(GetOpenCards(), "a");
    Tap("c");
    // Two cards are open already, so a third isn't taken until they have turned back.
    Tap("b");
    Run(0.7f);
    EXPECT_EQ(GetOpenCards(), "ac");
    Book::Instance->GetCurrentPage()->Pause();
    // The cards turn back even while the page is paused.
    Run(1.2f);
    EXPECT_EQ(GetOpenCards(), "");
    EXPECT_EQ(game->GetScoreText(), "0/2");
}

TEST_F(MemoryGameTest, ACardIsTakenOnlyOnceItHasTurnedBack) {
    Tap("a");
    Tap("c");
    for (int i = 0; i < 60; ++i) {
        // Presses in each frame, so that some fall in the middle of the turn. Those must be
        // ignored; the first one after it opens the card alone.
        Get("a").EventPressed(&Get("a"));
        RunFrames(1);
    }
    EXPECT_EQ(GetOpenCards(), "a");
}

TEST_F(MemoryGameTest, BeginsAnewWhenThePagePlaysAgain) {
    // The comma keeps `Run` inside the loop, so each card has time to turn. A pair and a single
    // open card are left for the new game to clear.
    for (const char* card : {"a", "b", "c"}) Tap(card), Run(0.7f);
    Book::Instance->Resume();
    for (const char* card : {"c", "d", "a", "b"}) Tap(card), Run(0.7f);
    EXPECT_EQ(results, std::vector<std::string>{"memorygame : Succes"});
}

TEST_F(MemoryGameTest, IsWonWithAllPairs) {
    Tap("a");
    Tap("b");
    Run(2);
    EXPECT_EQ(GetOpenCards(), "ab");
    EXPECT_EQ(game->GetScoreText(), "1/2");
    EXPECT_TRUE(results.empty()) << "won without the last pair";
    // This card has its partner already and must not be matched with "d".
    Tap("a");
    Tap("d");
    Tap("c");
    Run(0.5f);
    EXPECT_EQ(GetOpenCards(), "abcd");
    EXPECT_EQ(results, std::vector<std::string>{"memorygame : Succes"});

    Book::Instance->GetCurrentPage()->Stop(false);
    EXPECT_EQ(GetOpenCards(), "");
}

}  // namespace
