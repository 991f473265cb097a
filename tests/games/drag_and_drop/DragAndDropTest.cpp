/*
 * Plays games in which each piece belongs on a target, both as draganddrop with pictures and as
 * textcompletion with words. A test opens a page, drags pieces and reads the score, which follows
 * at once. The result needs a frame more, and longer if a sound that belongs to the drop is still
 * playing. Its three numbers are right drops, wrong drops and the items in the data.
 */
#include "book_runtime/player/AudioEffect.h"
#include "games/common/PieceGameTest.h"

namespace {

class DragAndDropTest : public PieceGameTest {
protected:
    // The source named gone has no layer. The score leaves it out and counts to 2, while the
    // result still gives 3 items.
    Game& OpenPets(const std::string& settings = "", const std::string& type = "draganddrop") {
        return OpenGame(type,
                        R"({"items":[{"source":"cat","target":"basket","toshow":"yarn"},
                           {"source":"gone","target":"basket"},{"source":"dog","target":"hut"}])" +
                            settings + "}",
                        Piece("basket", -300, 0) + Piece("hut", 300, 0) +
                            Piece("yarn", 0, 300, "<startactive>false</startactive>") +
                            Piece("cat", -300, -300) + Piece("dog", 300, -300));
    }
};

TEST_F(DragAndDropTest, IsWonWhenEachLiesInItsPlace) {
    // With this setting the basket disappears once the cat lies in it, as checked below.
    Game& game = OpenPets(R"(,"successaction":2)");
    EXPECT_EQ(game.GetScoreText(), "0/2");
    Drag("cat", "hut");
    EXPECT_EQ(game.GetScoreText(), "0/2");
    Drag("cat", "basket");
    EXPECT_EQ(game.GetScoreText(), "1/2");
    EXPECT_TRUE(Get("yarn").IsActive());
    EXPECT_FALSE(Get("basket").IsActive());

    // What lies in place stays there, and doesn't count again.
    PauseAndResume();
    // The placed cat can't be taken up, so this isn't a wrong drop either; the 1 in the result is
    // the cat on the hut.
    Drag("cat", nowhere);
    EXPECT_EQ(Get("cat").GetPosition(), Get("basket").GetPosition());
    Drag("dog", "hut");
    RunFrames(1);
    EXPECT_EQ(results, Texts{"draganddrop : Succes / 2 / 1 / 3"});
}

// A timeline can make a placed piece movable again.
TEST_F(DragAndDropTest, CanBeWonWithAPieceThatWasTakenOutAgain) {
    Game& game = OpenPets();
    Drag("cat", "basket");
    Get("cat").SetInteractionEnabled(true);
    Drag("cat", nowhere);
    Drag("dog", "hut");
    // The cat left its basket and lost its point, so the dog's is the only one.
    EXPECT_EQ(game.GetScoreText(), "1/2");
    Drag("cat", "basket");
    RunFrames(1);
    // The cat was placed twice but counts once. The wrong attempt comes from the trip to nowhere.
    EXPECT_EQ(results, Texts{"draganddrop : Succes / 2 / 1 / 3"});
}

TEST_F(DragAndDropTest, TheLastLayerEndsThePlayAtOnce) {
    Game& game = OpenPets(R"(,"usecounter":false,"lastlayer":"dog")");
    EXPECT_FALSE(game.HasScore());
    // The cat is still outside, yet the play is over, because the dog is named as the last layer.
    Drag("dog", "hut");
    RunFrames(1);
    EXPECT_TRUE(game.IsFinished());
}

TEST_F(DragAndDropTest, WithoutACounterOnlyTheLastLayerEndsThePlay) {
    Game& game = OpenPets(R"(,"usecounter":false)");
    Drag("dog", "hut");
    Drag("cat", "basket");
    RunFrames(1);
    // Both pieces are in place, but with the counter off and no last layer named nothing ends the
    // game.
    EXPECT_FALSE(game.IsFinished());
}

TEST_F(DragAndDropTest, APieceCanBeThePlaceOfAnother) {
    const Game& game = OpenGame(
        "draganddrop", R"({"items":[{"source":"bear","target":"chair"},{"source":"hat","target":"bear"}]})",
        Piece("chair", 300, 0) + Piece("bear", 0, 0) + Piece("hat", -300, 0));
    Drag("bear", "chair");
    // The bear now lies on the chair, so the hat is dropped where both targets are and has to find
    // the bear.
    Drag("hat", "bear");
    RunFrames(1);
    EXPECT_TRUE(game.IsFinished());
}

TEST_F(DragAndDropTest, TheSameWordFitsEachOfItsGaps) {
    const std::string word = "<variables><Variable name='text' value='the'/></variables>";
    const Game& game = OpenGame(
        "textcompletion", R"({"items":[{"source":"a","target":"gap1"},{"source":"b","target":"gap2"}]})",
        WriteLayer("gap1", 1, 0) + WriteLayer("gap2", 1, 1) + WriteLayer("a", 2, 4, word) +
            WriteLayer("b", 2, 5, word));
    // The data sends b to gap2, but both words read the same, so b may fill gap1 and a takes gap2
    // later.
    Drag("b", "gap1");
    Drag("a", "gap1");  // is taken
    EXPECT_EQ(game.GetScoreText(), "1/2");
    Drag("a", "gap2");
    RunFrames(1);
    EXPECT_EQ(results, Texts{"textcompletion : Succes / 2 / 1 / 2"});
}

TEST_F(DragAndDropTest, AWordThatCouldGrowCanBeDraggedAfterAPause) {
    // A font size of 300 in a layer 200 high gives the word a reason to grow. The pause must not
    // leave it in a state in which it can't be taken up.
    const Game& game = OpenGame(
        "textcompletion", R"({"items":[{"source":"word","target":"gap"}]})",
        WriteLayer("gap", 1, 0) + WriteLayer("word", 2, 4,
                                             "<variables><Variable name='text' value='the'/>"
                                             "<Variable name='fontsize' value='300'/>"
                                             "<Variable name='canexpand' value='True'/></variables>"));
    PauseAndResume();
    Drag("word", "gap");
    EXPECT_EQ(game.GetScoreText(), "1/1");
}

TEST_F(DragAndDropTest, EverythingGoesBackWhenThePageStops) {
    const Game& game = OpenPets();
    const Vec2 home = Get("cat").GetPosition();
    Drag("cat", "basket");
    // The dog is still held when the page stops. It counts neither as right nor as wrong, and
    // letting go afterwards changes nothing.
    TakeUp("dog");
    StopPage();
    Release();
    EXPECT_EQ(results, Texts{"draganddrop : Fail / 1 / 0 / 3"});
    EXPECT_EQ(Get("cat").GetPosition(), home);

    Book::Instance->GetCurrentPage()->Play();
    // The same game starts again from zero, and the cat can be placed once more.
    EXPECT_EQ(game.GetScoreText(), "0/2");
    Drag("cat", "basket");
    EXPECT_EQ(game.GetScoreText(), "1/2");
}

TEST_F(DragAndDropTest, TheEndWaitsForWhatThePiecesSay) {
    const std::string says =
        "<actions><LayerAction><eventtype>6</eventtype><actiontype>4</actiontype>"
        "<target>song</target></LayerAction></actions>";
    // Written by hand, since the test needs an effect of its own whose length it can ask for.
    const std::string page = "<page><layers>" + Piece("hut", 300, 0) + Piece("dog", 300, -300, says) +
                             "</layers><effects><effect guid='song' resource='sound'/></effects>"
                             "<gametype>textcompletion</gametype>"
                             R"(<gamedata>{"items":[{"source":"dog","target":"hut"}]}</gamedata></page>)";
    const Page& opened = Open(page);
    const Game& game = *opened.GetGame();
    AudioEffect& song = *opened.GetAudioEffect("song");
    WaitForTouches();
    Drag("dog", "hut");
    // The drop sets off the action. Without a playing song the checks below would prove nothing,
    // so the test stops here.
    ASSERT_TRUE(song.IsPlaying());
    EXPECT_FALSE(game.IsFinished());
    PauseAndResume();
    EXPECT_FALSE(game.IsFinished());
    // Once the song is over the game ends and sends its result.
    Run(song.GetLength());
    EXPECT_EQ(results, Texts{"textcompletion : Succes / 1 / 0 / 1"});
}

TEST_F(DragAndDropTest, StaysAsItIsWhileThePageIsTurned) {
    const std::string says =
        "<actions><LayerAction><eventtype>6</eventtype><actiontype>4</actiontype>"
        "<target>ding</target></LayerAction></actions>";
    OpenGame("draganddrop", R"({"items":[{"source":"dog","target":"hut"}]})",
             Piece("hut", 300, 0) + Piece("dog", 300, -300, says));
    const Layer& dog = Get("dog");
    const Vec2 place = Get("hut").GetPosition();
    Drag("dog", "hut");
    // The sound of the drop still plays, so the game hasn't ended yet. Turning the page now
    // reports a failure although the dog lies in place, and the dog must not jump home in view of
    // the reader.
    Book::Instance->ShowNextPage();
    EXPECT_EQ(dog.GetPosition(), place);
    WaitForPage();
    EXPECT_EQ(results, Texts{"draganddrop : Fail / 1 / 0 / 1"});  // and none for the end that was to come
}

TEST_F(DragAndDropTest, DataThatCannotBeReadGivesAPageWithoutPieces) {
    // The last two are an array that is never closed, and an item whose names are a number and an
    // object.
    for (const std::string data : {"", "[1", R"({"items":[{"source":5.5,"target":{}}]})"}) {
        for (const std::string type :
             {"draganddrop", "dragtogroup", "textcompletion", "wordordering", "wordfinder", "maze"}) {
            Game& game = OpenGame(type, data, Piece("dog", 0, 0));
            StopPage();
            EXPECT_FALSE(game.IsPlaying()) << type << data;
        }
    }
    // Three kinds of data times six games, with one result for each stopped page.
    EXPECT_EQ(results.size(), 18u);
}

}  // namespace
