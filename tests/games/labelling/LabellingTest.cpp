/*
 * Plays labelling games from small JSON settings on a test page and checks which layers show, what
 * the score reads and what ends up in `results`. The fixture builds the page; a test opens a game
 * on it, taps parts, lets time run and compares. A result reads type, outcome and counts:
 * "labellingwithwrong : Succes / 1 / 1 / 1" means one right, one wrong and one part to find.
 */
#include "games/common/GameTest.h"
#include "games/labelling/Labelling.h"

namespace {

using Texts = std::vector<std::string>;

class LabellingTest : public GameTest {
protected:
    // `settings` stands right before "items", so it must be empty or end in a comma. `lastItem`
    // follows a comma inside the moon item, so it needs at least one field and no trailing comma.
    // The item "lost" has no layer and drops out of the total, which is 2 and not 3.
    Game& OpenLabels(const std::string& type, const std::string& settings, const std::string& lastItem) {
        return OpenGame(type,
                        R"({"animlabelhide": "leave", )" + settings + R"("items": [
            {"layernormal": "sun", "layeractive": "sun2", "layerlabel": "word1"},
            {"layernormal": "lost", "layeractive": "sun2", "layerlabel": "word1"},
            {"layernormal": "moon", "layeractive": "moon2", "layerlabel": "word2", )" +
                            lastItem + "}]}",
                        WritePictures({"sun", "sun2", "moon", "moon2"}) +
                            WriteLayer("word1", 1, 4, WriteAnimation("leave")) + WriteLayer("word2", 1, 5));
    }
};

TEST_F(LabellingTest, EndsAfterTheLastSound) {
    const Game& game =
        OpenLabels("labelling", R"("hidenormal": true, )", R"("effect": "ding", "mCanBeActivated": false)");
    Tap("sun");
    EXPECT_FALSE(Get("sun").IsActive());
    EXPECT_TRUE(Get("sun2").IsActive());
    EXPECT_TRUE(Get("word1").IsActive());
    // The sun is found already, so tapping its active picture must not count again.
    Tap("sun2");
    EXPECT_EQ(game.GetScoreText(), "1/2");

    Tap("moon");
    EXPECT_TRUE(Get("word2").IsActive());
    // The old word stays active until its leave animation has played, so both words show for a
    // moment.
    EXPECT_TRUE(Get("word1").IsActive());
    Run(0.6f);
    EXPECT_FALSE(Get("word1").IsActive());
    EXPECT_FALSE(game.IsFinished());
    Page& page = *Book::Instance->GetCurrentPage();
    page.Pause();
    // Paused seconds don't bring the end nearer; it comes within the 1.8 seconds after the pause.
    Run(3);
    EXPECT_FALSE(game.IsFinished());
    page.Resume();
    Run(1.8f);
    EXPECT_EQ(results, Texts{"labelling : Succes / 2 / 2"});
}

TEST_F(LabellingTest, PartsCanKeepTheirLookAndShareALabel) {
    const Game& game = OpenGame("labelling", R"({"animlabelhide": "leave", "items": [
            {"layernormal": "wheel1", "layeractive": "wheel1", "layerlabel": "wheel"},
            {"layernormal": "wheel2", "layeractive": "wheel2", "layerlabel": "wheel"},
            {"layernormal": "wheel3", "layeractive": "wheel3", "layerlabel": "wheel"},
            {"layernormal": "bell", "layeractive": "bell", "layerlabel": "bell-word"}]})",
                                WritePictures({"wheel1", "wheel2", "wheel3", "bell", "bell-word"}) +
                                    WriteLayer("wheel", 1, 5, WriteAnimation("leave")));
    Tap("wheel1");
    Tap("wheel2");
    Run(1);
    // Both parts share this label, so the second tap must not send it away. A second is long
    // enough for a leave animation to have hidden it.
    EXPECT_TRUE(Get("wheel").IsActive());
    Tap("bell");  // and the other word begins to leave
    // Calls the label back while it is leaving; the animation under way must not hide it
    // afterwards.
    Tap("wheel3");
    Run(1);
    EXPECT_TRUE(Get("wheel").IsActive());
    EXPECT_FALSE(Get("bell-word").IsActive());
    EXPECT_EQ(game.GetScoreText(), "4/4");
}

TEST_F(LabellingTest, CountsWrongPartsWhereThereAreSome) {
    const Game& game = OpenLabels("labellingwithwrong", "", R"("mCanBeActivated": false)");
    Tap("moon");
    // A wrong part counts once however often it is tapped: the result has one wrong, not two.
    Tap("moon");
    EXPECT_TRUE(Get("word2").IsActive());
    EXPECT_EQ(game.GetScoreText(), "0/1");
    Tap("sun");
    RunFrames(1);
    EXPECT_EQ(results, Texts{"labellingwithwrong : Succes / 1 / 1 / 1"});
}

TEST_F(LabellingTest, WithoutAnEndItLastsUntilThePageIsLeft) {
    const Game& game =
        OpenLabels("labelling", R"("hasend": false, "enablecounter": false, )", R"("effect": "")");
    Tap("sun");
    Tap("moon");
    EXPECT_FALSE(game.HasScore());
    // Finding both parts doesn't finish a game whose "hasend" is false, so leaving reports Fail
    // although the counts say 2 of 2.
    Book::Instance->GetCurrentPage()->Stop(false);
    EXPECT_FALSE(Get("moon2").IsActive());
    RunFrames(1);
    EXPECT_EQ(results, Texts{"labelling : Fail / 2 / 2"});
}

}  // namespace
