/*
 * Drags words onto a line and checks their places, the result and the way back to where they came
 * from. OpenSentence builds a page with a line and four words and waits until it can be touched,
 * and Across measures a word from the middle of the line. A sentence is judged when all its places
 * are filled, so the order in which the tests drag the words matters.
 */
#include "games/common/PieceGameTest.h"

namespace {

class WordOrderingTest : public PieceGameTest {
protected:
    // The text in positions is put into the JSON object as members, without braces. What is given
    // in page goes in as elements of the page, such as its language.
    Game& OpenSentence(const std::string& positions, const std::string& page = "") {
        const std::string layers = Piece("line", 0, 200, "<size x='1000' y='200'/>") +
                                   Piece("the", -300, -300) + Piece("cat", -100, -300) +
                                   Piece("dog", 100, -300) + Piece("sings", 300, -300);
        Open("<page><layers>" + layers + "</layers>" + page + "<gametype>wordordering</gametype><gamedata>" +
             R"({"target":"line","spacingx":20,"alignment":4,)" + positions + "}</gamedata></page>");
        WaitForTouches();
        return *Book::Instance->GetCurrentPage()->GetGame();
    }
    // The words are 100 wide with 20 between them, centred on the line: two of them stand at -60
    // and 60, and the middle one of three stands at 0.
    static float Across(std::string_view word) {
        return Get(word).GetPosition().x - Get("line").GetPosition().x;
    }
};

TEST_F(WordOrderingTest, AWrongSentenceGoesBackAndTheRightOneWins) {
    // The second place accepts "cat" or "dog". No layer is called "lost", so that entry makes no
    // place and three remain.
    OpenSentence(
        R"("itemsnew":[{"guid":"the"},{"guid":"cat","alt1":"dog"},{"guid":"lost"},{"guid":"sings"}])");
    const Vec2 home = Get("sings").GetPosition();
    Drag("the", "line");
    Drag("sings", "line");
    EXPECT_EQ(Across("the"), -60);
    EXPECT_EQ(Across("sings"), 60);
    // This fills the third place with "the sings cat", so the sentence is judged as wrong and the
    // words go home.
    Drag("cat", "line");
    EXPECT_EQ(Get("sings").GetPosition(), home);

    for (const char* word : {"the", "dog", "sings"}) Drag(word, "line");
    RunFrames(1);
    // Six drops in all, three for the wrong sentence and three for the right one, which has three
    // words.
    EXPECT_EQ(results, Texts{"wordordering : Succes / 6 / 3"});
    EXPECT_EQ(Across("dog"), 0);
}

TEST_F(WordOrderingTest, TheSameWordFitsEachOfItsPlaces) {
    const std::string word = "<variables><Variable name='text' value='the'/></variables>";
    // Both layers carry the text "the". As text layers they can stand for each other, so "the2 cat
    // the" wins. As pictures they can't, and the same order is wrong.
    for (const bool isPicture : {false, true}) {  // whose text nobody sees
        const int type = isPicture ? 1 : 2;
        const Game& game =
            OpenGame("wordordering", R"({"target":"line","items":["the","cat","the2"]})",
                     Piece("line", 0, 200, "<size x='1000' y='200'/>") + WriteLayer("the", type, 0, word) +
                         WriteLayer("cat", 1, 2) + WriteLayer("the2", type, 4, word));
        for (const char* each : {"the2", "cat", "the"}) Drag(each, "line");
        EXPECT_EQ(game.IsFinished(), !isPicture);
    }
}

TEST_F(WordOrderingTest, PlacedWordsKeepTheirPlaceInAPauseAndCanBeTakenOut) {
    const Game& game = OpenSentence(R"("items":["the","cat","sings"])");
    Drag("cat", "line");
    Drag("the", "line");
    PauseAndResume();
    EXPECT_EQ(Across("cat"), -60);
    EXPECT_EQ(Across("the"), 60);

    TakeUp("cat");  // and a pause comes in between
    PauseAndResume();
    Release();
    // The line now holds "the sings", one word short, so nothing is judged yet.
    Drag("sings", "line");
    EXPECT_FALSE(game.IsFinished());
    Drag("sings", nowhere);
    Drag("cat", "line");
    // As "cat" was taken out, "the" has moved up to the first place and "cat" now goes behind it.
    EXPECT_EQ(Across("the"), -60);
    Drag("sings", "line");
    EXPECT_TRUE(game.IsFinished());
}

TEST_F(WordOrderingTest, AWordThatIsTakenOutHasItsOwnSizeAgain) {
    // Two words of 100 don't fit into a line of 150, so they are shown smaller there. Outside the
    // line "cat" has to be exactly 100 wide again.
    Open(
        "<page><layers>" + Piece("line", 0, 200, "<size x='150' y='100'/>") + Piece("the", -300, -300) +
        Piece("cat", 0, -300) + Piece("sings", 300, -300) +
        R"(</layers><gametype>wordordering</gametype><gamedata>{"target":"line","items":["the","cat","sings"]})"
        "</gamedata></page>");
    WaitForTouches();
    Drag("the", "line");
    Drag("cat", "line");
    EXPECT_LT(Get("cat").GetRect().GetScreenRect().width, 100);
    Drag("cat", nowhere);
    EXPECT_EQ(Get("cat").GetRect().GetScreenRect().width, 100);
}

TEST_F(WordOrderingTest, ASentenceCanRunFromRightToLeft) {
    // The items are listed as they stand from left to right. In this language the first word goes
    // to the right end, so the last one listed is dragged first.
    const Game& game = OpenSentence(R"("items":["sings","cat","the"])", "<lang>1</lang>");
    Drag("the", "line");
    Drag("cat", "line");
    EXPECT_EQ(Across("cat"), -60);
    // 220 is 100 + 20 + 100, so the third word has to begin a second row below the other two.
    Get("line").SetSize({220, 220});  // room for two words in a row
    Drag("sings", "line");
    EXPECT_TRUE(game.IsFinished());
    RunFrames(1);
    EXPECT_EQ(Across("the"), 60);
    EXPECT_EQ(Across("cat"), -60);
    EXPECT_EQ(Get("the").GetPosition().y, Get("cat").GetPosition().y);
    EXPECT_GT(Get("the").GetPosition().y, Get("sings").GetPosition().y);
}

TEST_F(WordOrderingTest, APageThatIsLeftTakesItsWordsBack) {
    OpenSentence(R"("items":["the","cat"])");
    const Vec2 home = Get("the").GetPosition();
    Drag("the", "line");
    StopPage();
    // One drop of a sentence with two words. Stopping the page also sends the placed word home.
    EXPECT_EQ(results, Texts{"wordordering : Fail / 1 / 2"});
    EXPECT_EQ(Get("the").GetPosition(), home);
}

}  // namespace
