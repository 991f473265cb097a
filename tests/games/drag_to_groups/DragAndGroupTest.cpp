/*
 * Plays the game that sorts pieces into two groups, and checks above all where they come to stand.
 * Pieces in a group form a row around its centre, in the order in which they were dropped, and the
 * row is laid out anew with each arrival. Stopping the page undoes this and empties the rows.
 */
#include "games/common/PieceGameTest.h"

namespace {

class DragAndGroupTest : public PieceGameTest {
protected:
    // Items without a target belong to the first group, so bird and star go to the sky and the
    // fish to the sea. The groups are 400 wide with their centres 800 apart, so they don't
    // overlap.
    Game& OpenSorting(const std::string& settings) {
        const std::string wide = "<size x='400' y='200'/>";
        return OpenGame(
            "dragtogroup",
            R"({"group1":"sky","group2":"sea","spacing":20,"alignment":4,"items":[{"source":"bird"},
                           {"source":"fish","target":2},{"source":"star"}])" +
                settings + "}",
            Piece("sky", -400, 200, wide) + Piece("sea", 400, 200, wide) + Piece("bird", -300, -300) +
                Piece("fish", 0, -300) + Piece("star", 300, -300));
    }
    // Where the piece stands as seen from the centre of its group.
    static Vec2 Off(std::string_view piece, std::string_view group) {
        return Get(piece).GetPosition() - Get(group).GetPosition();
    }
};

TEST_F(DragAndGroupTest, PlacedPiecesStandInARow) {
    const Game& game = OpenSorting("");
    Drag("star", "sky");
    // A piece that is alone stands in the middle.
    EXPECT_EQ(Off("star", "sky"), Vec2(0, 0));
    Drag("bird", "sea");
    Drag("bird", "sky");
    PauseAndResume();
    // Two pieces 100 wide with a gap of 20 have their centres 120 apart, so they stand at -60 and
    // 60. The star came first and stands on the left.
    EXPECT_EQ(Off("star", "sky"), Vec2(-60, 0));
    EXPECT_EQ(Off("bird", "sky"), Vec2(60, 0));
    EXPECT_EQ(game.GetScoreText(), "2/3");
    Drag("fish", "sea");
    RunFrames(1);
    // The wrong attempt is the bird in the sea.
    EXPECT_EQ(results, Texts{"dragtogroup : Succes / 3 / 1 / 3"});
}

TEST_F(DragAndGroupTest, APieceThatSwimsStaysInItsRow) {
    const std::string swims =
        "<animations><animation guid='swim' length='9'><properties><property type='0'><keys>"
        "<key time='0' value='-300'/><key time='9' value='300'/></keys></property></properties>"
        "</animation></animations>";
    // Both groups are the same layer, so the fish belongs there in either case.
    OpenGame("dragtogroup", R"({"group1":"sea","group2":"sea","alignment":4,"items":[{"source":"fish"}]})",
             Piece("sea", 400, 200, "<size x='400' y='200'/>") + Piece("fish", -300, -300, swims));
    Get("fish").LoopAnimation("swim");
    Run(1);
    Drag("fish", "sea");
    // The loop goes on from -300 to 300 in nine seconds. If it still moved the fish, a second
    // would be enough to carry it out of the row.
    Run(1);
    EXPECT_EQ(Off("fish", "sea"), Vec2(0, 0));
}

TEST_F(DragAndGroupTest, ARowThatIsTooLongShrinksOntoItsCaptionedButton) {
    const std::string button =
        "<layer guid='sky' type='3'><position y='200'/><size x='250' y='150'/><resources><string>picture"
        "</string></resources><variables><Variable name='text' value='sky'/></variables></layer>";
    OpenGame("dragtogroup", R"({"group1":"sky","group2":"sky","spacing":20,"alignment":4,
                                "items":[{"source":"bird"},{"source":"moon"},{"source":"star"}]})",
             button + Piece("bird", -300, -300) + Piece("moon", 0, -300) + Piece("star", 300, -300));
    // Three pieces and two gaps need 3 * 100 + 2 * 20 = 340, but the button is only 250 wide.
    for (const char* piece : {"bird", "moon", "star"}) Drag(piece, "sky");
    const Rect sky = Get("sky").GetRect().GetScreenRect();
    for (const char* piece : {"bird", "moon", "star"}) {
        const Rect place = Get(piece).GetRect().GetScreenRect();
        EXPECT_GE(place.x, sky.x) << piece;
        EXPECT_LE(place.Right(), sky.Right()) << piece;
        // Shrinking everything by 250 / 340 leaves about 73 for a piece, and shrinking the pieces
        // alone leaves 70. Anything near 60 would be smaller than needed.
        EXPECT_GT(place.width, 60) << piece;
    }
}

TEST_F(DragAndGroupTest, PiecesCanComeOneByOne) {
    OpenSorting(R"(,"onebyone":true,"hidelayer":true)");
    // Names the pieces that can be seen and puts a dash for each hidden one.
    const auto seen = [] {
        std::string names;
        for (const char* name : {"bird", "fish", "star"}) names += Get(name).IsActive() ? name : "-";
        return names;
    };
    EXPECT_EQ(seen(), "bird--");
    Drag("bird", "sea");
    // A wrong drop doesn't bring the next piece.
    EXPECT_EQ(seen(), "bird--");
    Drag("bird", "sky");
    // The right drop hides the bird and shows the next item of the data.
    EXPECT_EQ(seen(), "-fish-");
}

TEST_F(DragAndGroupTest, AStoppedPageHasItsPiecesBackInTheirOrder) {
    OpenSorting("");
    const Vec2 home = Get("bird").GetPosition();
    Drag("bird", "sky");
    StopPage();
    EXPECT_EQ(Get("bird").GetPosition(), home);
    // The layers were written as sky, sea, bird, so the bird is third again, whatever the drag did
    // to the order.
    EXPECT_EQ(Get("bird").GetObject().GetSiblingIndex(), 2u);
    Book::Instance->GetCurrentPage()->Play();
    Drag("bird", "sky");
    // In the middle, as if alone: a place kept from the first play would have pushed it to the
    // side.
    EXPECT_EQ(Off("bird", "sky"), Vec2(0, 0));
}

}  // namespace
