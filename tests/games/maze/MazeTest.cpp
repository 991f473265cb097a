/*
 * Leads a figure through a small maze by press, move and release, and checks where it may go, when
 * the game is won and when it doesn't start. `OpenMaze` has to come first, since it sets `middle`,
 * on which `Place` and `Lead` depend. The maze data is also tested by itself, without a page.
 */
#include "games/common/PieceGameTest.h"
#include "games/maze/Maze.h"

namespace {

// Three by three cells of 100 pixels: along the top, down on the right and back along the bottom.
class MazeTest : public PieceGameTest {
protected:
    // Cells are numbered row by row from the top left, so 0 is the top left and 6 the bottom left.
    // The list has 13 values for nine cells; a start of 11 thus finds a 1 there but no cell.
    Game& OpenMaze(const std::string& ends = R"("start":0,"end":6)") {
        Game& game = OpenGame(
            "maze",
            R"({"targetlayer":"garden","player":"bo","restartlayer":"again","rowcount":3,"colcount":3,
                                 "passability":[1,1,1,0,0,1,1,1,1,1,1,1,1],)" +
                ends + "}",
            Piece("garden", 0, 0, "<size x='300' y='300'/>") + Piece("again", 500, 0) + Piece("bo", -500, 0));
        middle = Get("garden").GetPosition();
        return game;
    }
    Vec2 Place() const { return Get("bo").GetPosition() - middle; }
    // The press must hit the figure to take hold of it, so it goes to wherever the figure is now.
    // The points are relative to the garden's middle.
    void Lead(const std::vector<Vec2>& way) {
        Press(Get("bo").GetPosition());
        for (const Vec2 point : way) {
            Move(middle + point);
            RunFrames(3);
        }
        Release();
    }

    Vec2 middle;
};

TEST(MazeDataTest, CellsCanBeEdited) {
    Maze::Data maze;
    maze.Generate(2, 3);
    maze.SetPassability(1, 2, 1);
    maze.SetPassability(2, 0, 1);
    // Row 1, column 2 is index 1 * 3 + 2 = 5. Row 2 doesn't exist in a maze of two rows, so
    // setting it changes nothing and reading it gives false.
    EXPECT_EQ(maze.passability, (std::vector{0, 0, 0, 0, 0, 1}));
    EXPECT_TRUE(maze.GetPassability(1, 2));
    EXPECT_FALSE(maze.GetPassability(2, 0));
}

TEST_F(MazeTest, TheFigureFollowsThePathsToTheGoal) {
    const Game& game = OpenMaze();
    EXPECT_EQ(Place(), Vec2(-100, 100));
    Lead({{-100, -100}});  // through the hedge
    EXPECT_EQ(Place(), Vec2(-100, 100));
    // The finger is above the top row: the figure follows it sideways to 30 but stays at height
    // 100, on the path.
    Lead({{30, 160}});
    EXPECT_EQ(Place(), Vec2(30, 100));
    Lead({{100, 100}, {100, -100}, {-100, -100}});
    RunFrames(1);
    EXPECT_TRUE(game.IsFinished());
    EXPECT_EQ(results, Texts{"maze : Succes"});

    // Another try that is given up is not won.
    Tap("again");
    EXPECT_EQ(Place(), Vec2(-100, 100));
    StopPage();
    EXPECT_EQ(results, (Texts{"maze : Succes", "maze : Fail"}));
}

TEST_F(MazeTest, AFingerLiftedInAPauseLetsGo) {
    OpenMaze();
    Press(Get("bo").GetPosition());
    Move(middle + Vec2{0, 100});
    Book::Instance->Pause();
    Release();
    Book::Instance->Resume();
    Move(middle + Vec2{100, 100});
    RunFrames(3);
    // Had the figure still been held, the last move would have taken it on to (100, 100).
    EXPECT_EQ(Place(), Vec2(0, 100));
}

TEST_F(MazeTest, WithoutAPathToStartFromTheFigureStays) {
    // A blocked cell, numbers outside the grid on both sides, and a number beyond the nine cells.
    // The figure stays where the page put it and can't be led.
    for (const char* ends : {R"("start":3,"end":6)", R"("start":-1,"end":99)", R"("start":11,"end":6)"}) {
        const Game& game = OpenMaze(ends);
        Lead({{100, 100}, {-100, -100}});
        EXPECT_EQ(Place(), Vec2(-500, 0)) << ends;
        EXPECT_FALSE(game.IsFinished());
    }
}

}  // namespace
