/*
 * Slides a finger over a grid of letters and checks which words count as found, how the selection
 * bar lies, and what a pause or another play does to them. Cell turns an index into a place on the
 * screen, and Slide touches a row of such cells. The page is opened before each test with five
 * words, of which two can be found.
 */
#include "games/common/PieceGameTest.h"
#include "games/word_finder/ItemWordNode.h"
#include "games/word_finder/WordFinder.h"

namespace {

// Cells of 100 pixels, 3 rows of 4. The picture hangs on a corner.
class WordFinderTest : public PieceGameTest {
protected:
    // Cells are counted row by row from the top left: cell 5 is in the second row and the second
    // column, so 100 to the right of cell 0 and 100 below it. An index outside the grid throws.
    static Vec2 Cell(int index) {
        return nodes().at(static_cast<std::size_t>(index))->GetRect().GetPosition();
    }
    static std::vector<ItemWordNode*> nodes() {
        return Get("letters").GetObject().GetAllBelow<ItemWordNode>();
    }

    static void Slide(const std::vector<int>& cells) {
        Press(Cell(cells.front()));
        for (const int cell : cells) Move(Cell(cell));
        Release();
    }

    // Cells 0 to 2 lie in a row and 1 to 11 on a diagonal over 6. The other three can't be used:
    // 90 and -1 are outside the 12 cells, and 0 to 6 is no straight line. So the results speak of
    // 2 words.
    WordFinder& game = OpenGame<WordFinder>(
        "wordfinder",
        R"({"target":"letters","rowcount":3,"colcount":4,"node_spacing":0,"words":[{"start":0,"end":2,"target":"cat"},
           {"start":1,"end":11},{"start":3,"end":90},{"start":-1,"end":2},{"start":0,"end":6}]})",
        Piece("letters", -200, -150, "<size x='400' y='300'/><pivot x='0' y='0'/>") + Piece("cat", 0, 400));
};

TEST_F(WordFinderTest, WordsAreFoundFromTheirFirstLetterToTheirLast) {
    EXPECT_EQ(Cell(5) - Cell(0), Vec2(100, -100));
    EXPECT_FALSE(Get("cat").IsActive());
    // Backwards doesn't count, nor does a line that ends elsewhere. A detour over cell 3 is
    // allowed, because the line ends on the last letter after all.
    Slide({2, 1, 0});
    Slide({0, 1, 2, 6});
    EXPECT_FALSE(Get("cat").IsActive());
    Slide({0, 1, 2, 3, 2});
    EXPECT_TRUE(Get("cat").IsActive());
    // Finding the same word again must not count as the second one.
    Slide({0, 1, 2});
    EXPECT_FALSE(game.IsFinished());
    Slide({1, 6, 11});
    RunFrames(1);
    EXPECT_EQ(results, Texts{"wordfinder : Succes / 2 / 2"});
}

TEST_F(WordFinderTest, TheBarLiesOverTheLetters) {
    const RectTransform& bar = Get("letters").GetObject().FindBelow("Selection")->GetRect();
    Press(Cell(1));
    Move(Cell(6));
    Move(Cell(11));
    EXPECT_TRUE(game.IsInteracting());
    // The bar goes from cell 1 to cell 11, so its middle is cell 6. It spans two diagonals of a
    // cell, 282.8 pixels, and 20 more, and points down to the right.
    EXPECT_NEAR((bar.GetPosition() - Cell(6)).Length(), 0, 0.01f);
    EXPECT_NEAR(bar.GetWidth(), 200 * std::sqrt(2.0f) + 20, 0.01f);
    EXPECT_NEAR(bar.GetRotation(), -45, 0.01f);
    Release();
    EXPECT_FALSE(bar.GetObject().IsActive());
}

TEST_F(WordFinderTest, AFingerLiftedInAPauseSelectsNothingMore) {
    Press(Cell(0));
    // The finger already covers the whole word "cat". The pause ends the selection, so lifting the
    // finger must not find it.
    Move(Cell(2));
    Book::Instance->Pause();
    Release();
    Book::Instance->Resume();
    EXPECT_FALSE(game.IsInteracting());
    EXPECT_FALSE(Get("cat").IsActive());
}

TEST_F(WordFinderTest, AnotherPlayHidesTheWordsAgain) {
    Slide({0, 1, 2});
    const std::size_t count = Get("letters").GetObject().GetAllBelow<Component>().size();
    StopPage();
    EXPECT_EQ(results, Texts{"wordfinder : Fail / 1 / 2"});
    // The found word had added something below the letters, and stopping the page takes it away
    // again.
    EXPECT_LT(Get("letters").GetObject().GetAllBelow<Component>().size(), count);
    Book::Instance->GetCurrentPage()->Play();
    EXPECT_FALSE(Get("cat").IsActive());
    Slide({0, 1, 2});
    EXPECT_TRUE(Get("cat").IsActive());
}

}  // namespace
